import { PALShare } from '../../share-base.ts';

const AS_VIDEO = 2;

/** Shares always succeed at once. Browsers have no share menu and no groups. */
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
  /** The caller then uses a normal card. */
  override updateShareMenu({ fail }: { fail?: () => void }): void {
    fail?.();
  }
  override getShareInfo(): void {}
  override getGroupEnterInfo(): void {}
}
