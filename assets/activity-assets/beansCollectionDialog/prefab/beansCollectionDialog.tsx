import { Layout, prefab } from '#engine';
import { beansCollectionDialog as Collection } from '#client/activity/beansCollection/beansCollectionDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Heading, INK, Note, Picture, RewardCell, Shade, Sheet, TextButton } from '#client/kit/index.ts';

const { gift } = R['activity-assets'].texture;

export default prefab(() => (
  <node name="beansCollectionDialog">
    <Collection />
    <DialogFrame title="收藏有礼" w={820} h={520}>
      <Sheet name="tipsArea" w={350} h={330} x={-190} y={10}>
        <Shade w={110} h={42} x={96} y={124}>
          <Heading text="•••   ◎" size={20} color={INK.white} />
        </Shade>
        <Note text="1.点击右上角" size={20} bold align="left" x={-150} y={124} />
        <Picture src={gift.circle} w={72} h={72} x={-96} y={16} />
        <Note text="2.添加到我的小程序" size={20} bold color={INK.main} x={44} y={16} w={190} />
        <Note text="3.从我的小程序进入游戏领取奖励" size={18} y={-112} w={310} />
        <Picture name="hand" src={gift.guide_hand} w={66} h={72} x={160} y={78} />
      </Sheet>
      <Heading text="入口进入即可领取" size={26} color={INK.gold} x={200} y={136} />
      <node name="rewardlist" x={200} y={26}>
        <Layout spacingX={16} resize="container" />
        <RewardCell size={120} />
      </node>
      <TextButton name="btn_reward" text="领取奖励" w={220} x={200} y={-112} />
    </DialogFrame>
  </node>
));
