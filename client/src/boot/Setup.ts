// The services and data that everybody finds in the registry from the start on, and what the shells of the apps call by
// name. Each module registers its own.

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
