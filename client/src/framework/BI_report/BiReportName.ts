import { events } from './eventCatalogue.ts';

type Catalogue = typeof events;
export type ReportKey = { [Name in keyof Catalogue]: keyof Catalogue[Name] }[keyof Catalogue];

export interface ReportEntry {
  name: string;
  /** Default properties of the event. */
  appendProperty?: { tips?: string; [property: string]: unknown };
}

/** All events by key. */
class BiReportName {
  static readonly instance = new BiReportName();

  readonly reportName = Object.fromEntries(
    Object.entries<Record<string, string | object>>(events).flatMap(([name, entries]) =>
      Object.entries(entries).map(([key, told]) => [
        key,
        { name, appendProperty: typeof told === 'string' ? { tips: told } : told },
      ]),
    ),
  ) as Record<ReportKey, Required<ReportEntry>>;
}

export default BiReportName.instance;
