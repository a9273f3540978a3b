import { events } from './eventCatalogue.ts';

type Catalogue = typeof events;
export type ReportKey = { [Name in keyof Catalogue]: keyof Catalogue[Name] }[keyof Catalogue];

export interface ReportEntry {
  name: string;
  /** What the event says unless the caller says more. */
  appendProperty?: { tips?: string; [property: string]: unknown };
}

/** The events of the catalogue, by key. */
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
