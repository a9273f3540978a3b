import { isArray } from '../shared/utils/type-tests.ts';
import { I18N } from './i18n.ts';

export const i18n = new I18N();

/** Translates a text and fills in its values. Also works as the tag of a template string. */
export function t(text: TemplateStringsArray | string | number, ...values: unknown[]): string {
  if (!isArray(text)) return i18n.parseStr(String(text), ...values);
  const pieces = text as unknown as TemplateStringsArray;
  return i18n.parseStr(
    pieces.reduce((joined, piece, i) => `${joined}{${i - 1}}${piece}`),
    ...values,
  );
}
