// The classes of all hosts except our own web page. They load only when needed.

import { bannerAd } from './ad/banner/banner-entry.ts';
import {
  PALBannerAd_Huawei,
  PALBannerAd_IOS,
  PALBannerAd_Oppo,
  PALBannerAd_Tovrak,
  PALBannerAd_Vivo,
  PALBannerAd_Xiaomi,
} from './ad/banner/impls/android/android-banner.ts';
import {
  PALBannerAd_HuaweiRuntime,
  PALBannerAd_OppoRuntime,
  PALBannerAd_QQGame,
  PALBannerAd_WechatGame,
} from './ad/banner/impls/mini-game/host-banner.ts';
import { PALBannerAd_WebDeveloper } from './ad/banner/impls/web-developer/web-developer-banner.ts';
import { gridAd } from './ad/grid/grid-entry.ts';
import { PALGridAd_OppoRuntime, PALGridAd_QQGame, PALGridAd_WechatGame } from './ad/grid/impls/host-grid.ts';
import { PALAdSplash_Android, PALAdSplash_IOS } from './ad/splash/impls/native-splash.ts';
import { splashAd } from './ad/splash/splash-entry.ts';
import {
  PALVideoAd_HuaweiAndroid,
  PALVideoAd_IOS,
  PALVideoAd_OppoAndroid,
  PALVideoAd_TovrakAndroid,
  PALVideoAd_VivoAndroid,
  PALVideoAd_XiaomiAndroid,
} from './ad/video/impls/android/android-video.ts';
import { PALVideoAd_WebKsong } from './ad/video/impls/ksong/ksong-video.ts';
import {
  PALVideoAd_HuaweiRuntime,
  PALVideoAd_OppoRuntime,
  PALVideoAd_QQGame,
  PALVideoAd_WechatGame,
} from './ad/video/impls/mini-game/host-video.ts';
import { PALVideoAd_WebDeveloper } from './ad/video/impls/web-developer/web-developer-video.ts';
import { videoAd } from './ad/video/video-entry.ts';
import { application } from './app/app-entry.ts';
import { PALApplication_Android, PALApplication_IOS } from './app/impls/android/android-app.ts';
import { PALApplication_WebKsong } from './app/impls/ksong/ksong-app.ts';
import { PALApplication_HuaweiRuntime, PALApplication_OppoRuntime } from './app/impls/runtime/runtime-app.ts';
import { PALApplication_WebDeveloper } from './app/impls/web-developer/web-developer-app.ts';
import { PALApplication_QQGame, PALApplication_WechatGame } from './app/impls/wechat/wechat-app.ts';
import * as is from './base/utils/guard.ts';
import { device } from './device/device-entry.ts';
import './device/impls/android/android-device.ts';
import { PALDevice_IOS } from './device/impls/ios/ios-device.ts';
import { PALDevice_WebKsong } from './device/impls/ksong/ksong-device.ts';
import { PALDevice_HuaweiRuntime } from './device/impls/runtime/runtime-device.ts';
import { PALDevice_WebDeveloper } from './device/impls/web-developer/web-developer-device.ts';
import { PALDevice_WechatGame } from './device/impls/wechat/wechat-device.ts';
import { file } from './file/file-entry.ts';
import { PALFile_WechatGame } from './file/impls/wechat/wechat-file.ts';
import { func } from './func/func-entry.ts';
import { PALFunc_IOS } from './func/impls/android/android-func.ts';
import { PALFunc_HuaweiRuntime } from './func/impls/runtime/runtime-func.ts';
import { PALFunc_Web } from './func/impls/web/web-func.ts';
import { PALFunc_QQGame, PALFunc_WechatGame } from './func/impls/wechat/wechat-func.ts';
import { PALLogin_HuaweiAndroid } from './login/impls/android/android-huawei-login.ts';
import { PALLogin_Andorid } from './login/impls/android/android-login.ts';
import { PALLogin_OppoAndroid } from './login/impls/android/android-oppo-login.ts';
import { PALLogin_TovrakAndroid } from './login/impls/android/android-tovrak-login.ts';
import { PALLogin_VivoAndroid } from './login/impls/android/android-vivo-login.ts';
import { PALLogin_XiaomiAndroid } from './login/impls/android/android-xiaomi-login.ts';
import { PALLogin_IOS } from './login/impls/ios/ios-login.ts';
import { PALLogin_Ksong } from './login/impls/ksong/ksong-login.ts';
import {
  PALLogin_HuaweiRuntime,
  PALLogin_OppoRuntime,
  PALLogin_XiaomiRuntime,
} from './login/impls/runtime/runtime-login.ts';
import { PALLogin_WebDeveloper } from './login/impls/web-developer/web-developer-login.ts';
import { PALLogin_WebQQGame } from './login/impls/web-qq/web-qq-login.ts';
import { PALLogin_WechatGame } from './login/impls/wechat/wechat-login.ts';
import { login } from './login/login-entry.ts';
import { PALPay_HuaweiAndroid } from './pay/impls/android/android-huawei-pay.ts';
import { PALPay_OppoAndroid } from './pay/impls/android/android-oppo-pay.ts';
import { PALPay_TovrakAndroid } from './pay/impls/android/android-tovrak-pay.ts';
import { PALPay_VivoAndroid } from './pay/impls/android/android-vivo-pay.ts';
import { PALPay_XiaomiAndroid } from './pay/impls/android/android-xiaomi-pay.ts';
import { PALPay_IOS } from './pay/impls/ios/ios-pay.ts';
import { PALPay_Ksong } from './pay/impls/ksong/ksong-pay.ts';
import { PALPay_QQGame } from './pay/impls/qq/qq-pay.ts';
import { PALPay_HuaweiRuntime } from './pay/impls/runtime/huawei-runtime-pay.ts';
import { PALPay_OppoRuntime } from './pay/impls/runtime/oppo-runtime-pay.ts';
import { PALPay_XiaomiRuntime } from './pay/impls/runtime/xiaomi-runtime-pay.ts';
import { PALPay_WebDeveloper } from './pay/impls/web-developer/web-developer-pay.ts';
import { PALPay_WebQQGame } from './pay/impls/web-qq/web-qq-pay.ts';
import { PALPay_WechatGame } from './pay/impls/wechat/wechat-pay.ts';
import { pay } from './pay/pay-entry.ts';
import { PALShare_Ksong } from './share/impls/ksong/ksong-share.ts';
import { PALShare_QQGame } from './share/impls/qq/qq-share.ts';
import { PALShare_WebDeveloper } from './share/impls/web-developer/web-developer-share.ts';
import { PALShare_WechatGame } from './share/impls/wechat/wechat-share.ts';
import { share } from './share/share-entry.ts';
import { PALSystemInfo_HuaweiRuntime, PALSystemInfo_OppoRuntime } from './sysInfo/impls/runtime/runtime-sysInfo.ts';
import { PALSystemInfo_WebDeveloper } from './sysInfo/impls/web-developer/web-developer-sysInfo.ts';
import { PALSystemInfo_QQGame, PALSystemInfo_WechatGame } from './sysInfo/impls/wechat/wechat-sysInfo.ts';
import { systemInfo } from './sysInfo/sysInfo-entry.ts';
import { PALVoice_WechatGame } from './voice/impls/wechat/wechat-voice.ts';
import { voice } from './voice/voice-entry.ts';

// The first matching host is used.
bannerAd.hosts = [
  [is.isVivoAndroid, PALBannerAd_Vivo],
  [is.isOppoAndroid, PALBannerAd_Oppo],
  [is.isXiaomiAndroid, PALBannerAd_Xiaomi],
  [is.isHuaweiAndroid, PALBannerAd_Huawei],
  [is.isTovrakAndroid, PALBannerAd_Tovrak],
  [is.isWechatGame, PALBannerAd_WechatGame],
  [is.isQQGame, PALBannerAd_QQGame],
  [is.isIOS, PALBannerAd_IOS],
  [is.isHuaweiRuntime, PALBannerAd_HuaweiRuntime],
  [is.isOppoRuntime, PALBannerAd_OppoRuntime],
  [is.isWebDeveloper, PALBannerAd_WebDeveloper],
];
gridAd.hosts = [
  [is.isWechatGame, PALGridAd_WechatGame],
  [is.isQQGame, PALGridAd_QQGame],
  [is.isOppoRuntime, PALGridAd_OppoRuntime],
];
splashAd.hosts = [
  [is.isIOS, PALAdSplash_IOS],
  [is.isAndroid, PALAdSplash_Android],
];
videoAd.hosts = [
  [is.isVivoAndroid, PALVideoAd_VivoAndroid],
  [is.isOppoAndroid, PALVideoAd_OppoAndroid],
  [is.isXiaomiAndroid, PALVideoAd_XiaomiAndroid],
  [is.isHuaweiAndroid, PALVideoAd_HuaweiAndroid],
  [is.isTovrakAndroid, PALVideoAd_TovrakAndroid],
  [is.isWechatGame, PALVideoAd_WechatGame],
  [is.isQQGame, PALVideoAd_QQGame],
  [is.isIOS, PALVideoAd_IOS],
  [is.isHuaweiRuntime, PALVideoAd_HuaweiRuntime],
  [is.isOppoRuntime, PALVideoAd_OppoRuntime],
  [is.isWebDeveloper, PALVideoAd_WebDeveloper],
  [is.isWebKsong, PALVideoAd_WebKsong],
];
application.hosts = [
  [is.isAndroid, PALApplication_Android],
  [is.isWechatGame, PALApplication_WechatGame],
  [is.isIOS, PALApplication_IOS],
  [is.isQQGame, PALApplication_QQGame],
  [is.isOppoRuntime, PALApplication_OppoRuntime],
  [is.isHuaweiRuntime, PALApplication_HuaweiRuntime],
  [is.isWebKsong, PALApplication_WebKsong],
  [is.isWebDeveloper, PALApplication_WebDeveloper],
];
device.hosts = [
  [is.isWechatGame, PALDevice_WechatGame],
  [is.isQQGame, PALDevice_WechatGame],
  [is.isHuaweiRuntime, PALDevice_HuaweiRuntime],
  [is.isOppoRuntime, PALDevice_HuaweiRuntime],
  [is.isWebKsong, PALDevice_WebKsong],
  [is.isIOS, PALDevice_IOS],
  [is.isWebDeveloper, PALDevice_WebDeveloper],
];
file.hosts = [[is.isWechatGame, PALFile_WechatGame]];
func.hosts = [
  [is.isWechatGame, PALFunc_WechatGame],
  [is.isQQGame, PALFunc_QQGame],
  [is.isHuaweiRuntime, PALFunc_HuaweiRuntime],
  [is.isOppoRuntime, PALFunc_HuaweiRuntime],
  [is.isIOS, PALFunc_IOS],
  [is.isBrowser, PALFunc_Web],
];
login.hosts = [
  [is.isVivoAndroid, PALLogin_VivoAndroid],
  [is.isOppoAndroid, PALLogin_OppoAndroid],
  [is.isXiaomiAndroid, PALLogin_XiaomiAndroid],
  [is.isHuaweiAndroid, PALLogin_HuaweiAndroid],
  [is.isTovrakAndroid, PALLogin_TovrakAndroid],
  [is.isAndroid, PALLogin_Andorid],
  [is.isWechatGame, PALLogin_WechatGame],
  [is.isQQGame, PALLogin_WechatGame],
  [is.isWebDeveloper, PALLogin_WebDeveloper],
  [is.isWebKsong, PALLogin_Ksong],
  [is.isWebQQGame, PALLogin_WebQQGame],
  [is.isIOS, PALLogin_IOS],
  [is.isOppoRuntime, PALLogin_OppoRuntime],
  [is.isHuaweiRuntime, PALLogin_HuaweiRuntime],
  [is.isXiaomiRuntime, PALLogin_XiaomiRuntime],
];
pay.hosts = [
  [is.isVivoAndroid, PALPay_VivoAndroid],
  [is.isOppoAndroid, PALPay_OppoAndroid],
  [is.isXiaomiAndroid, PALPay_XiaomiAndroid],
  [is.isHuaweiAndroid, PALPay_HuaweiAndroid],
  [is.isTovrakAndroid, PALPay_TovrakAndroid],
  [is.isWechatGame, PALPay_WechatGame],
  [is.isQQGame, PALPay_QQGame],
  [is.isWebKsong, PALPay_Ksong],
  [is.isWebQQGame, PALPay_WebQQGame],
  [is.isIOS, PALPay_IOS],
  [is.isOppoRuntime, PALPay_OppoRuntime],
  [is.isHuaweiRuntime, PALPay_HuaweiRuntime],
  [is.isXiaomiRuntime, PALPay_XiaomiRuntime],
  [is.isWebDeveloper, PALPay_WebDeveloper],
];
share.hosts = [
  [is.isWechatGame, PALShare_WechatGame],
  [is.isQQGame, PALShare_QQGame],
  [is.isWebKsong, PALShare_Ksong],
  [is.isWebDeveloper, PALShare_WebDeveloper],
];
systemInfo.hosts = [
  [is.isWechatGame, PALSystemInfo_WechatGame],
  [is.isQQGame, PALSystemInfo_QQGame],
  [is.isOppoRuntime, PALSystemInfo_OppoRuntime],
  [is.isHuaweiRuntime, PALSystemInfo_HuaweiRuntime],
  [is.isWebDeveloper, PALSystemInfo_WebDeveloper],
];
voice.hosts = [[is.isWechatGame, PALVoice_WechatGame]];
