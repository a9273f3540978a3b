// Push handlers for the seats' money, props, rewards and offers.

import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { RoomPayData } from '#client/src/common/gamePush/RoomPayData.ts';
import { handlePushes } from '#client/src/net/websocket/pushes/handlers.ts';
import { model } from '../tableinfo/RData.ts';
import { ActiveDataParse } from './ActiveDataParse.ts';

events.on('MONEY_TOLD', (data) => {
  events.emit('S2C_UPDATE_MONEY', ActiveDataParse.updateSeatMoney(data), data.type, data.chMoneyNew);
});

handlePushes({
  common: {
    S2C_GET_PROP(data) {
      if (data.count === 0) {
        toast.show('今日次数已用完');
        return;
      }
      ActiveDataParse.updateResProp(data);
      events.emit('S2C_GET_PROP', data);
    },
    S2C_ADD_REWARD(data) {
      ActiveDataParse.updateReward(data);
      if (data.code === 0 && data.reward.length > 0) events.emit('S2C_ADD_REWARD', data);
    },
    S2C_TITLE_REWARD: (data) => model.titleReward.take(data),
    S2C_PUSH_PROP_INFO(data) {
      model.propInfoArr = data.propInfo;
      for (const { type, count, time } of data.propInfo) ActiveDataParse.updatePropCountOfMatch(type, count, time);
      events.emit('S2C_PUSH_PROP_INFO', data);
    },
    S2C_PROP_USE_INFO(data) {
      events.emit('S2C_PROP_USE_INFO', ActiveDataParse.propUseInfoParse(data));
    },
    S2C_RECHARGE_PUSH({ baseScore, changeMoney }) {
      if (RoomPayData.isShowIcon) return;
      RoomPayData.payOneData = { baseScore, changeMoney };
      RoomPayData.payOneShowType = 1;
    },
    S2C_REDPACKET(data) {
      ActiveDataParse.redPacketParse(data);
      events.emit('S2C_REDPACKET');
    },
    S2C_SHOW_LUCKY_REWARD(data) {
      ActiveDataParse.luckyBoxShowParse(data);
      events.emit('S2C_SHOW_LUCKY_REWARD');
    },
    S2C_PUSH_LUCKY_BOX_DAY_COUNT({ isShow, count }) {
      model.Luckybox.isShow = isShow;
      model.Luckybox.dayCount = count;
    },
    S2C_GET_LUCKY_REWARD(data) {
      ActiveDataParse.luckyBoxGetRewardParse(data);
      events.emit('S2C_GET_LUCKY_REWARD', data);
    },
    S2C_BANKRUPT_INFO(data) {
      ActiveDataParse.getBankruptInfo(data);
      if (data.errCode === 0) events.emit('S2C_BANKRUPT_INFO');
      else {
        if (apc.BankUpDialog) ui.closeAs(apc.BankUpDialog);
        toast.show('领取破产次数已达上限');
      }
    },
    S2C_END_GAME_REWARD: (data) => ActiveDataParse.endGameRewardParse(data),
    S2C_END_COMMON_INFO: (data) => ActiveDataParse.parseCommonInfo(data),
    S2C_SHOW_REWARD: (data) => ActiveDataParse.showRewardParse(data),
  },
  exchange: {
    S2C_ROOM_CANBUY_PROP_INFO({ cList }) {
      model.roomBuyPropArr = cList;
      events.emit('S2C_ROOM_CANBUY_PROP_INFO');
    },
    S2C_SHOW_EXCHANGE_INFO_NEW({ rInfo }) {
      model.roomBuyPropData = rInfo;
    },
  },
});
