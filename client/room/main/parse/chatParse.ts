import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { maySell } from '#client/src/common/selling.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import type { Message } from '#protocol/messages.ts';
import { ChatKind } from '#protocol/numbers.ts';
import { model } from '../tableinfo/RData.ts';

const REFUSALS: Readonly<Record<number, (type?: number) => void>> = {
  1: () => askToBuy('游戏豆不足', ShopPage.beans),
  2: () => askToBuy('钻石不足', ShopPage.diamonds),
  3: () => toast.show('表情包未解锁'),
  4: (type) => toast.show(`${type === ChatKind.Prop ? '扔' : '说'}得太快啦，歇一会儿吧`),
};

/** Returns true when there is a message to show. */
export function chatParse(data: Message<'nuvocom', 'S2C_CHAT'>): boolean {
  const { errCode, srcUid, destUid, msg } = data;
  if (errCode !== 0) {
    REFUSALS[errCode]?.(msg?.type);
    return false;
  }
  const { chatinfo } = model;
  const seat = model.getIndexByUid(srcUid);
  const box = chatinfo.playerChatArr[seat];
  if (!box || !msg) return false;
  const line = { ...msg, destUid };
  if (box.isTalking && msg.type === ChatKind.Voice) box.msgbox.push(line);
  else box.msgbox[0] = line;
  const sex = seat === 0 ? user.usex : data.sex;
  Object.assign(chatinfo, { resType: data.type, msg, name: data.name, sex, srcUid });
  if (destUid !== null) chatinfo.destUid = destUid;
  return true;
}

function askToBuy(txt: string, page: ShopPage): void {
  if (!maySell()) {
    toast.show(txt);
    return;
  }
  tipsUI.show({
    txt: `${txt}，是否前往充值？`,
    needSureClose: true,
    sureCb: () => moduleDispatcher.showShop(page),
    btnData: { sureActive: 1, sureBtnX: 0, sureBtnText: 'emoj' },
  });
}
