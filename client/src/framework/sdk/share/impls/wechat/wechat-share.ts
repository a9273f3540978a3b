import { utils } from '#client/framework/shared/utils/utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import { socketUtilsOld } from '../../../../../net/websocket/SocketUtils.ts';
import Dot from '../../../../dot/Dot.ts';
import DotData from '../../../../dot/DotData.ts';
import { DotFunction } from '../../../../dot/DotFunction.ts';
import { application } from '../../../app/app-entry.ts';
import { isQQGame } from '../../../base/utils/guard.ts';
import { func } from '../../../func/func-entry.ts';
import { succeeds } from '../../../hosts/hosts.ts';
import { PALShare, type ShareCard, type ShareContent, ShareHelper } from '../../share-base.ts';

const log = logger('host');

/** If the player is back earlier, nothing was shared. */
const MIN_AWAY_MS = 2000;
const CHECK_MS = 500;
const SHARED = 1;

/** The host doesn't report whether a card was sent, so the time that the player was away decides. */
export class ShareHelper_WechatGame extends ShareHelper {
  private _onHideTime = 0;
  private onShowFun: (() => void) | null = null;
  private onHideFun: (() => void) | null = null;

  override initListener(): void {
    this.clearListener();
    this.onShowFun = () => this.judge();
    this.onHideFun = () => (this._onHideTime = Date.now());
    application.ins.onShow(this.onShowFun);
    application.ins.onHide(this.onHideFun);
  }

  override clearListener(): void {
    if (this.onShowFun) application.ins.offShow(this.onShowFun);
    if (this.onHideFun) application.ins.offHide(this.onHideFun);
    this.onShowFun = this.onHideFun = null;
  }

  private judge(): void {
    if (isQQGame()) this.alwaySuccess = true;
    this.clearListener();
    if (this.alwaySuccess || Date.now() - this._onHideTime > MIN_AWAY_MS) void this.succeed();
    else func.ins.showModal({ title: '提示', content: '请分享到好友或群', confirmText: '确定' });
  }

  /** Waits for the game server, which gives the reward. */
  private async succeed(): Promise<void> {
    do await utils.sleep(CHECK_MS);
    while (!socketUtilsOld.getSocketIsOnline());
    toast.hide();
    void Dot.pickDot(DotData.dotName.share_end);
    const { callback, isVideoToShare } = this;
    this.callback = null;
    this.isVideoToShare = false;
    callback?.(true, SHARED);
    if (isVideoToShare) DotFunction.tvToShareSuccess();
  }
}

export class PALShare_WechatGame extends PALShare {
  override createHelper(): ShareHelper {
    return new ShareHelper_WechatGame();
  }
  override showShareMenu(withShareTicket: boolean, withTimeline: boolean): Promise<boolean> {
    const menus = ['shareAppMessage', ...(withTimeline ? ['shareTimeline'] : [])];
    return succeeds((ends) => wx.showShareMenu({ withShareTicket, menus, ...ends }));
  }
  override onShowShareMenu(card: () => ShareCard): void {
    wx.onShareAppMessage(card as never);
  }
  override onShareTimeline(card: () => ShareCard): void {
    wx.onShareTimeline(card as never);
  }
  override shareAppMessage({ title, query, imageUrl, imageUrlId }: ShareContent): void {
    this.helper.initListener();
    wx.shareAppMessage({ title, query, imageUrl: this.helper.getFinalImgPath(imageUrl), imageUrlId });
  }
  override setMessageToFriendQuery(scene: unknown): void {
    wx.setMessageToFriendQuery({ shareMessageToFriendScene: scene });
  }
  override onShareMessageToFriend(callback: (result: unknown) => void): void {
    wx.onShareMessageToFriend(callback as never);
  }
  override getShareInfo(options: object): void {
    wx.getShareInfo(options);
  }
  override getGroupEnterInfo(options: object): void {
    wx.getGroupEnterInfo(options);
  }

  /** The card in the chat shows how many players have joined. */
  override updateShareMenu(options: UpdatableCard): void {
    const { withShareTicket, activityId, memberCount, limitCount, success, fail } = options;
    const parameterList = [
      { name: 'member_count', value: String(memberCount) },
      { name: 'room_limit', value: String(limitCount) },
    ];
    wx.updateShareMenu({
      withShareTicket,
      isUpdatableMessage: true,
      activityId,
      templateInfo: { parameterList },
      success: () => {
        log.info('动态分享成功');
        success?.();
      },
      fail: (error) => {
        log.info('动态分享失败 ', error);
        fail?.();
      },
    });
  }
}

interface UpdatableCard {
  withShareTicket?: boolean;
  activityId?: string;
  memberCount?: number;
  limitCount?: number;
  success?: () => void;
  fail?: () => void;
}
