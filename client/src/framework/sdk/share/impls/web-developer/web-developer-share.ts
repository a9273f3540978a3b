import { PALShare } from '../../share-base.ts';

const AS_VIDEO = 2;

/** Every share succeeds at once. A browser has no menu and no groups to share with. */
export class PALShare_WebDeveloper extends PALShare {
  override shareAppMessage(): void {
    this.helper.callback?.(true, AS_VIDEO);
  }
  override async showShareMenu(): Promise<boolean> {
    return false;
  }
  override onShowShareMenu(): void {}
  override onShareTimeline(): void {}
  override setMessageToFriendQuery(): void {}
  override onShareMessageToFriend(): void {}
  /** The caller goes on with a plain card. */
  override updateShareMenu({ fail }: { fail?: () => void }): void {
    fail?.();
  }
  override getShareInfo(): void {}
  override getGroupEnterInfo(): void {}
}
