// For callers that want more than every host has.
import { PALApplication_WechatGame } from '../../app/impls/wechat/wechat-app.ts';
import { PALDevice_WechatGame } from '../../device/impls/wechat/wechat-device.ts';
import { PALFunc_QQGame, PALFunc_WechatGame } from '../../func/impls/wechat/wechat-func.ts';
import { PALLogin_WechatGame } from '../../login/impls/wechat/wechat-login.ts';

export const isWechatLoginPAl = (service: object): service is PALLogin_WechatGame =>
  service instanceof PALLogin_WechatGame;
export const isWechatAppPal = (service: object): service is PALApplication_WechatGame =>
  service instanceof PALApplication_WechatGame;
export const isWechatDevicePal = (service: object): service is PALDevice_WechatGame =>
  service instanceof PALDevice_WechatGame;
export const isWechatFuncPal = (service: object): service is PALFunc_WechatGame =>
  service instanceof PALFunc_WechatGame;
export const isQQGameFuncPal = (service: object): service is PALFunc_QQGame => service instanceof PALFunc_QQGame;
