// Tells the player why a match was refused, and offers an alternative.

import { game } from '#client/core/data/GameData.ts';
import { tableModel } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { GamePattern, RANKED_MATCH } from '#protocol/cards.ts';
import { Scene } from '#protocol/numbers.ts';
import { getBeanName } from '../common/mod/functions/rewards.ts';
import { FIRST_CLASSIC, getPatternAllInfo, getRoomGameName } from '../common/mod/functions/rooms.ts';
import { PromptText } from '../common/mod/labels.ts';
import { ModData } from '../common/mod/LobbyState.ts';
import { tipsUI } from '../common/mod/TipsDialog.ts';
import { askForNextHand } from './nextHand.ts';

declare global {
  interface HubEvents {
    /** The player has too many beans for this level of the stamina challenge. */
    BEAN_TOO_MORE: [gameType: number];
  }
}

interface Refusal {
  errCode: number;
  isEyMode: number;
}

const ONE_BUTTON = { sureActive: 1, canelActive: 0, sureBtnX: 0 };

const isAtTable = (): boolean => game.SCENE === Scene.Room;
const notice = (txt: string): void => tipsUI.show({ txt, needSureClose: true });
const dayLimit = (): void => toast.show('进入失败，今日输赢已上限');

/** For a player at a table. Ranked games have no quick start, so a classic game is started instead. */
function quickStart(): void {
  const { gametype } = tableModel;
  void askForNextHand({ elsewhere: true, gameType: gametype === RANKED_MATCH ? FIRST_CLASSIC : gametype });
}

const RESULTS: Readonly<Record<number, (message: Refusal, gameType: number) => void>> = {
  1: offSeason,
  2: tooLittleMoney,
  3: () => notice(PromptText.MatchBusy),
  4: () => notice(PromptText.max),
  5: () => notice(PromptText.mistake),
  6: backToOwnLevel,
  7: tooMuchMoney,
  8: () => toast.show('当前处于停服状态，无法继续游戏'),
  9: tooLittleMoney,
  12: dayLimit,
  13: dayLimit,
};

export function showMatchResult(message: Refusal, gameType: number): void {
  RESULTS[message.errCode]?.(message, gameType);
}

function offSeason(): void {
  if (!isAtTable()) {
    toast.show(PromptText.MatchCease);
    void apc.rData!.quitRoomFormQuitType(0);
    return;
  }
  const isFourPlayers = ModData.nowSelectPattern === GamePattern.FOUR;
  tipsUI.show({
    txt: PromptText.MatchCease,
    needSureClose: true,
    ...(!isFourPlayers && { sureCb: quickStart }),
    btnData: { ...ONE_BUTTON, sureBtnText: isFourPlayers ? 'sure' : 'quickgame' },
  });
}

/** The player went bankrupt at the table. */
function backToOwnLevel(): void {
  if (!isAtTable()) return;
  tableModel.bankruptIsGet = false;
  tableModel.needGameType = tableModel.gametype;
}

/** At a table, the room's own offers handle this. */
function tooLittleMoney(_: Refusal, gameType: number): void {
  if (!isAtTable()) toast.show(`您的${getBeanName(gameType)}不足`);
}

function tooMuchMoney({ isEyMode }: Refusal, gameType: number): void {
  tipsUI.ask(tooMuchText(gameType, isEyMode === 1), () => goToLevel(gameType, isEyMode === 1));
}

function tooMuchText(gameType: number, isEyMode: boolean): string {
  const bean = getBeanName(gameType);
  const levels = getPatternAllInfo(gameType).length;
  const hasOther = isAtTable() || (gameType !== tableModel.gametype && levels > 1);
  if (!hasOther) return `您的${bean}已超过当前场次上限`;
  return `您的${bean}太多了，请去${getRoomGameName(gameType, isEyMode)}玩吧`;
}

function goToLevel(gameType: number, isEyMode: boolean): void {
  if (isEyMode) {
    if (game.SCENE === Scene.Lobby) events.emit('BEAN_TOO_MORE', gameType);
    else if (isAtTable()) void askForNextHand({ gameType });
  } else if (isAtTable()) quickStart();
  else events.emit('PREPARE_TO_ROOM', { gameType });
}
