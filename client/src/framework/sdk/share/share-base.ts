import { random } from '#client/framework/shared/utils/random.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { createLogger } from '../base/utils/sdk-log.ts';

const logger = createLogger('share');

/** `source`: 1 a share, 2 a video. */
export type ShareCallback = (success: boolean, source: number) => void;

export interface ShareCard {
  title: string;
  imageUrl: string | readonly string[];
  imageUrlId?: string;
}
export interface ShareContent extends ShareCard {
  /** The launch query for players who open the card. */
  query: string;
}

/** The share that is under way. */
export class ShareHelper {
  callback: ShareCallback | null = null;
  /** The share counts even if the player was away only briefly. */
  alwaySuccess = false;
  /** The share replaces a video. */
  isVideoToShare = false;

  setShareCallback(callback: ShareCallback | null): void {
    this.callback = callback;
  }
  initListener(): void {
    logger.unsupport('ShareHelper.initListener');
  }
  clearListener(): void {
    logger.unsupport('ShareHelper.clearListener');
  }
  /** A random one of a list. */
  getFinalImgPath(image: string | readonly string[]): string {
    return typeof image === 'string' ? image : image[random(0, image.length - 1)]!;
  }
}

/** Shares cards that invite others to the game. */
export class PALShare {
  helper = this.createHelper();

  createHelper(): ShareHelper {
    return new ShareHelper();
  }
  async showShareMenu(_withTicket: boolean, _withTimeline: boolean): Promise<boolean> {
    logger.unsupport('showShareMenu');
    return false;
  }
  onShowShareMenu(_card: () => ShareCard): void {
    logger.unsupport('onShowShareMenu');
  }
  onShareTimeline(_card: () => ShareCard): void {
    logger.unsupport('onShareTimeline');
  }
  shareAppMessage(_content: ShareContent): void {
    logger.unsupport('shareAppMessage');
    toast.show('这里暂时不能分享');
  }
  setMessageToFriendQuery(_scene: unknown): void {
    logger.unsupport('setMessageToFriendQuery');
  }
  onShareMessageToFriend(_callback: (result: unknown) => void): void {
    logger.unsupport('onShareMessageToFriend');
  }
  updateShareMenu(_options: object): void {
    logger.unsupport('updateShareMenu');
  }
  getShareInfo(_options: object): void {
    logger.unsupport('getShareInfo');
  }
  getGroupEnterInfo(_options: object): void {
    logger.unsupport('getGroupEnterInfo');
  }
}
