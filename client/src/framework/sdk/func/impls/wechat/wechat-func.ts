import { display } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { ServerType } from '#client/core/data/ServerType.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { random } from '#client/framework/shared/utils/random.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { logger } from '#engine/log.ts';
import { ShareMessage } from '../../../../../common/mod/shareMessage.ts';
import {
  ask,
  errorCode,
  type ClubData,
  type GameClubButton,
  type LiveInfo,
  type LiveNotice,
} from '../../../hosts/hosts.ts';
import { type OpenDataGrade, openDataControler, openDataType } from '../../../hosts/open-data.ts';
import { type ModalOptions, PALFunc, type Screenshot, type SubscribeAnswer } from '../../func-base.ts';

const log = logger('host');

interface HostCanvas {
  width: number;
  height: number;
  toTempFilePath(options: object): void;
}
interface Place {
  /** Centre, from the lower left corner of the game. */
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The kinds of data about the player's club that the server needs. */
const CLUB_FACTS = [1, 4, 5, 8, 9].map((type) => ({ type }));
const BUTTON_MORE = 5;

export class PALFunc_WechatGame extends PALFunc {
  override showModal({ title, content, confirmText, showCancel = false, success, fail }: ModalOptions): void {
    wx.showModal({
      title,
      content,
      ...(confirmText && { confirmText }),
      showCancel,
      success({ confirm, cancel }) {
        if (confirm) success?.();
        else if (cancel) fail?.();
      },
    });
  }
  override setCopyData(data: string): void {
    wx.setClipboardData({ data });
  }

  /** The name of the chat: what the player wants, for the service's staff. */
  protected sessionOf(text: string): string {
    return text;
  }
  override openCustomerServiceConversation(withCard = false, text = ''): void {
    const { ImagePath_normal: pictures } = ShareMessage;
    const card = {
      sessionFrom: this.sessionOf(text),
      showMessageCard: true,
      sendMessageTitle: `充值ID：${user.uid}`,
      sendMessageImg: pictures[random(0, pictures.length - 1)],
      sendMessagePath: text,
    };
    wx.openCustomerServiceConversation({
      ...(withCard && card),
      success: () => log.info('跳转客服成功'),
      fail() {
        user.iosClickRecharge = false;
        log.info('跳转客服失败');
      },
    });
  }

  /** The canvas that the host provides. */
  getCanvas(): HostCanvas {
    return (globalThis as unknown as { canvas: HostCanvas }).canvas;
  }
  override toTempFilePath({ callback, ...area }: Screenshot): void {
    const tell =
      (how: string) =>
      (result: { tempFilePath?: string }): void => {
        log.info(how, result);
        callback(result);
      };
    this.getCanvas().toTempFilePath({ ...area, success: tell('截屏成功：'), fail: tell('截屏失败：') });
  }
  saveImageToPhotosAlbum(filePath: string): void {
    wx.saveImageToPhotosAlbum({ filePath, success: () => toast.show('图片保存成功', false) });
  }

  override requestSubscribeMessage(
    template: string,
    answered?: SubscribeAnswer,
    failed?: (code: unknown) => void,
  ): void {
    wx.requestSubscribeMessage({
      tmplIds: [template],
      ...answersOf(template, answered, failed),
      complete: () => log.info('订阅拉起接口完成'),
    });
  }

  /** Stores the player's grade for the host's friend rankings. */
  reportUserData(grade: number, subgrade: number, star: number): Promise<boolean> {
    const now = Date.now();
    const score = { score: grade, update_time: now };
    const { SERVERTYPE: v_type, VERSION: version } = game;
    const build = { updateTime: String(now), v_type, version };
    const record: OpenDataGrade = { grade, subgrade, star, ...build, wxgame: score, qqgame: score };
    return openDataControler.uploadOpenData(openDataType.GRADE_KEY, record);
  }

  // Live streams

  getChannelsLiveInfo(finderUserName: string): Promise<LiveInfo | null> {
    return ask(
      (ends) => wx.getChannelsLiveInfo({ finderUserName, ...ends }),
      () => log.info('获取直播信息失败'),
    );
  }
  getChannelsLiveNoticeInfo(finderUserName: string): Promise<LiveNotice | null> {
    return ask(
      (ends) => wx.getChannelsLiveNoticeInfo({ finderUserName, ...ends }),
      () => log.info('获取直播预告信息失败'),
    );
  }
  reserveChannelsLive(noticeId: string): void {
    wx.reserveChannelsLive({ noticeId });
  }
  openChannelsLive(finderUserName: string, feedId: string, nonceId: string): void {
    wx.openChannelsLive({ finderUserName, feedId, nonceId });
  }

  // The game circle. Its button is drawn by the host and lies over ours.

  createGameCircleBtn({ x, y, width, height }: Place, onTap: () => void): GameClubButton {
    const stage = display.winSize;
    const host = display.frameSize;
    const scale = host.height / stage.height;
    const isLive = game.SERVERTYPE === ServerType.WX_ONLINE;
    const button = wx.createGameClubButton({
      type: isLive ? 'text' : 'image',
      text: '',
      style: {
        left: (x - width / 2) * scale,
        top: (stage.height - y - height / 2) * scale,
        width: ((width + BUTTON_MORE) / stage.width) * host.width,
        height: (height / stage.height) * host.height,
        lineHeight: 0,
        backgroundColor: '',
        color: '#ffffff',
        textAlign: 'center',
        fontSize: 16,
        borderRadius: 4,
      },
      icon: 'green',
      hasRedDot: false,
    });
    button.onTap((event) => {
      log.info('点击了跳转游戏圈按钮:', event);
      onTap();
    });
    return button;
  }
  /** @outside */
  destoryGameCircleBtn(button: GameClubButton | null | undefined): void {
    button?.destroy();
  }
  async getClubData(): Promise<{ suc: boolean; data: ClubData | null }> {
    const data = await ask<ClubData>(
      (ends) => wx.getGameClubData({ dataTypeList: CLUB_FACTS, ...ends }),
      (error) => log.info('getGameClubData fail:', error),
    );
    return { suc: data !== null, data };
  }
}

function answersOf(template: string, answered?: SubscribeAnswer, failed?: (code: unknown) => void) {
  return {
    success: (result: Record<string, string>) => answered?.(template, result[template] === 'accept'),
    fail(error: unknown) {
      log.info('订阅失败：', error);
      failed?.(errorCode(error));
    },
  };
}

const told = (name: string) => {
  const tell = (how: string) => (result: unknown) => log.info(`${name} ${how}: `, result);
  return { success: tell('success'), fail: tell('fail'), complete: tell('complete') };
};

export class PALFunc_QQGame extends PALFunc_WechatGame {
  protected override sessionOf(): string {
    return 'Tovrak斗地主';
  }
  override requestSubscribeMessage(
    template: string,
    answered?: SubscribeAnswer,
    failed?: (code: unknown) => void,
  ): void {
    qq.subscribeAppMsg({ tmplIds: [template], subscribe: true, ...answersOf(template, answered, failed) });
  }

  // Marks and shortcuts outside of the game
  addColorSign(): void {
    qq.addColorSign(told('addColorSign'));
  }
  addRecentColorSign(): void {
    qq.addRecentColorSign({ query: '', ...told('addRecentColorSign') });
  }
  isColorSignExistSync(): boolean {
    return qq.isColorSignExistSync();
  }
  saveAppToDesktop(): void {
    qq.saveAppToDesktop(told('saveAppToDesktop'));
  }
}
