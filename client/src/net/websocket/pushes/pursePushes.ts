// Money, props, rewards and offers.
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { Handlers } from './handlers.ts';

export const pursePushes: Handlers = {
  common: {
    S2C_UPDATE_MONEY(data) {
      events.emit('S2C_UPDATE_MONEY', apc.ActiveDataParse.updateMoney(data), data.type, data.chMoneyNew);
    },
    S2C_GET_MONEY: (data) => apc.ActiveDataParse.initiaciveUpdateMoney(data),
    S2C_GET_PROP(data) {
      apc.ActiveDataParse.updateResProp(data);
      events.emit('S2C_GET_PROP', data);
    },
    S2C_ADD_REWARD(data) {
      apc.ActiveDataParse.updateReward(data);
      if (data.code === 0 && data.reward.length > 0) events.emit('S2C_ADD_REWARD', data);
    },
    S2C_TITLE_REWARD({ level, name, preLevel, rInfo }) {
      const { titleReward } = apc.rData;
      Object.assign(titleReward, { level, name, preLevel, rInfo });
      for (const { type, count } of rInfo) titleReward.updateProp(type, count);
    },
    S2C_PUSH_PROP_INFO(data) {
      apc.rData.propInfoArr = data.propInfo;
      for (const { type, count, time } of data.propInfo) {
        apc.ActiveDataParse.updatePropCountOfMatch(type, count, time);
      }
      events.emit('S2C_PUSH_PROP_INFO', data);
    },
    S2C_PROP_USE_INFO(data) {
      events.emit('S2C_PROP_USE_INFO', apc.ActiveDataParse.propUseInfoParse(data));
    },
    S2C_RECHARGE_PUSH({ baseScore, changeMoney }) {
      if (apc.RoomPayData.isShowIcon) return;
      apc.RoomPayData.payOneData = { baseScore, changeMoney };
      apc.RoomPayData.payOneShowType = 1;
    },
    S2C_REDPACKET(data) {
      apc.ActiveDataParse.redPacketParse(data);
      events.emit('S2C_REDPACKET');
    },
    S2C_SHOW_LUCKY_REWARD(data) {
      apc.ActiveDataParse.luckyBoxShowParse(data);
      events.emit('S2C_SHOW_LUCKY_REWARD');
    },
    S2C_PUSH_LUCKY_BOX_DAY_COUNT({ isShow, count }) {
      apc.rData.Luckybox.isShow = isShow;
      apc.rData.Luckybox.dayCount = count;
    },
    S2C_GET_LUCKY_REWARD(data) {
      apc.ActiveDataParse.luckyBoxGetRewardParse(data);
      events.emit('S2C_GET_LUCKY_REWARD', data);
    },
    S2C_BANKRUPT_INFO(data) {
      apc.ActiveDataParse.getBankruptInfo(data);
      if (data.errCode === 0) events.emit('S2C_BANKRUPT_INFO');
      else {
        if (apc.BankUpDialog) ui.closeAs(apc.BankUpDialog);
        toast.show('领取破产次数已达上限');
      }
    },
  },
  exchange: {
    S2C_ROOM_CANBUY_PROP_INFO({ cList }) {
      apc.rData.roomBuyPropArr = cList;
      events.emit('S2C_ROOM_CANBUY_PROP_INFO');
    },
    S2C_SHOW_EXCHANGE_INFO_NEW({ rInfo }) {
      apc.rData.roomBuyPropData = rInfo;
    },
    S2C_EXCHANGE_INFO: (data) => events.emit('S2C_EXCHANGE_INFO', data),
    S2C_SCORE_EXCHANGE_INFO: (data) => events.emit('S2C_SCORE_EXCHANGE_INFO', data),
  },
  knapsack: { S2C_USE_KNAPSACK: (data) => events.emit('S2C_USE_KNAPSACK', data) },
};
