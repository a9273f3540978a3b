// Access to functions that only some hosts have. Their classes load on their own hosts only, so their methods are checked
// instead of the class.

import type { PALApplication_WechatGame } from '../../app/impls/wechat/wechat-app.ts';
import type { PALDevice_WechatGame } from '../../device/impls/wechat/wechat-device.ts';
import type { PALFunc_QQGame, PALFunc_WechatGame } from '../../func/impls/wechat/wechat-func.ts';
import type { PALLogin_WechatGame } from '../../login/impls/wechat/wechat-login.ts';

export const isWechatLoginPAl = (service: object): service is PALLogin_WechatGame => 'createAuthButton' in service;
export const isWechatAppPal = (service: object): service is PALApplication_WechatGame => 'onCheckForUpdate' in service;
export const isWechatDevicePal = (service: object): service is PALDevice_WechatGame => 'updateDeviceLevel' in service;
export const isWechatFuncPal = (service: object): service is PALFunc_WechatGame => 'getCanvas' in service;
export const isQQGameFuncPal = (service: object): service is PALFunc_QQGame => 'addColorSign' in service;
