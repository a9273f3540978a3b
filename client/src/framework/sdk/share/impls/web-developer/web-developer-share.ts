import { PALShare } from '../../share-base.ts';

const AS_VIDEO = 2;

/** Every share succeeds at once. */
export class PALShare_WebDeveloper extends PALShare {
  override shareAppMessage(): void {
    this.helper.callback?.(true, AS_VIDEO);
  }
}
