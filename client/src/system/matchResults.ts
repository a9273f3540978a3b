// What a refused match tells the player, and where it leads.
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';

declare global {
  interface HubEvents {
    /** Too many beans for the level of the stamina challenge. */
    BEAN_TOO_MORE: [];
  }
}

interface Refusal {
  errCode: number;
  isEyMode: number;
}

const LOBBY = 0;
const ROOM = 1;
const FOUR_PLAYERS = 5;
const OFF_SEASON = '当前处于休赛期!\n去其他模式开始下一局吧!';

const ONE_BUTTON = { sureActive: 1, canelActive: 0, sureBtnX: 0 };

const isAtTable = (): boolean => apc.game.SCENE === ROOM;
const notice = (txt: string): void => apc.tipsUI?.show({ txt, needSureClose: true });
const dayLimit = (): void => toast.show('进入失败，今日输赢已上限');

/** At the table a quick start of the same mode, to another table. */
const quickStart = (): void => {
  const { selectquickType } = apc.modFun ?? {};
  void apc.socketSend.fastStartMatch(selectquickType?.(apc.rData.gametype) ?? 0, 1);
};

const RESULTS: Readonly<Record<number, (message: Refusal, gameType: number) => void>> = {
  1: offSeason,
  3: () => notice('点击频繁!\n请稍后再试!'),
  4: () => notice('房间人数已满'),
  5: () => notice('发生异常'),
  6: backToOwnLevel,
  7: tooMuchMoney,
  8: () => toast.show('当前处于停服状态，无法继续游戏'),
  12: dayLimit,
  13: dayLimit,
};

export function showMatchResult(message: Refusal, gameType: number): void {
  RESULTS[message.errCode]?.(message, gameType);
}

function offSeason(): void {
  if (!isAtTable()) {
    toast.show(OFF_SEASON);
    void apc.rData.quitRoomFormQuitType(0);
    return;
  }
  const isFourPlayers = apc.ModData?.nowSelectPattern === FOUR_PLAYERS;
  apc.tipsUI?.show({
    txt: OFF_SEASON,
    needSureClose: true,
    ...(!isFourPlayers && { sureCb: quickStart }),
    btnData: { ...ONE_BUTTON, sureBtnText: isFourPlayers ? 'sure' : 'quickgame' },
  });
}

/** Bankrupt at the table. */
function backToOwnLevel(): void {
  if (!isAtTable()) return;
  apc.rData.bankruptIsGet = false;
  apc.rData.needGameType = apc.rData.gametype;
}

function tooMuchMoney({ isEyMode }: Refusal, gameType: number): void {
  apc.tipsUI?.show({
    txt: tooMuchText(gameType, isEyMode === 1),
    needSureClose: true,
    needCanelClose: true,
    sureCb: () => goToLevel(gameType, isEyMode === 1),
    btnData: {
      sureActive: 1,
      canelActive: 1,
      sureBtnX: 150,
      canelBtnX: -150,
      sureBtnText: 'sure',
      canelBtnText: 'canel',
    },
  });
}

function tooMuchText(gameType: number, isEyMode: boolean): string {
  const bean = Math.floor(gameType / 10) === 3 ? '血流币' : '游戏豆';
  const levels = apc.modFun?.getPatternAllInfo(gameType).length ?? 0;
  const hasOther = isAtTable() || (gameType !== apc.rData.gametype && levels > 1);
  if (!hasOther) return `您的${bean}已超过当前场次上限`;
  return `您的${bean}太多了，请去${apc.modFun?.getRoomGameName(gameType, isEyMode) ?? ''}玩吧`;
}

function goToLevel(gameType: number, isEyMode: boolean): void {
  if (isEyMode) {
    if (apc.game.SCENE === LOBBY) events.emit('BEAN_TOO_MORE');
    else if (isAtTable()) void apc.socketSend.requestPowerStartMatch(gameType);
  } else if (isAtTable()) quickStart();
  else events.emit('PREPARE_TO_ROOM', { gameType });
}
