import { val } from '../reactive/react-index.ts';
import { Language } from './i18n-language.ts';

/** The current language, and the filling of placeholders. */
export class I18N {
  readonly defaultLanguage: Language = Language.zh_CN;
  readonly devLanguage: Language = Language.zh_CN;
  readonly languages: readonly Language[] = [Language.zh_CN];
  @val curLanguage: Language = Language.zh_CN;

  get direction(): 'ltr' {
    return 'ltr';
  }

  /** Replaces the first {0}, {1} … with the values. */
  parseStr(text: string, ...values: unknown[]): string {
    return values.reduce<string>((filled, value, i) => filled.replace(`{${i}}`, () => String(value)), text);
  }
}
