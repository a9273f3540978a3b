// Imports the services and data that register themselves in `apc`, and the functions that the native apps call by name.

import '#client/core/data/GameData.ts';
import '#client/core/data/SystemData.ts';
import '#client/core/data/WxUserData.ts';
import './backToLogin.ts';
import './bigNumbers.ts';
import './newBuild.ts';
import './outside.ts';
import './wayBack.ts';
import '../common/AnimationManager.ts';
import '../common/Globle.ts';
import '../common/mod/ModFunction.ts';
import '../common/mod/ModLoadAsset.ts';
import '../common/lineService/OnLineService.ts';
import '../common/noble/NobleControl.ts';
import '../framework/app/AppBridge.ts';
import '../framework/debug/panel/DebugPanel.ts';
import '../framework/sdk/sysInfo/describeHost.ts';
import '../framework/view/achievementReach/AchievementReach.ts';
import '../framework/view/flycoin/FlyCoinControl2.ts';
import '../net/http/HttpSend.ts';
import '../net/lostOrders.ts';
import '../net/websocket/ServerSend.ts';
import '../net/websocket/TovrakSocketClient.ts';
