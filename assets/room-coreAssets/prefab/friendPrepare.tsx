import { type Element, prefab, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { IconButton, RedDot, Sheet, TextButton } from '#client/kit/index.ts';
import { PerpareArea_FriendRoom } from '#client/room/openRoom/prepare/PerpareArea_FriendRoom.ts';

const Line = ({ name, size, y }: { name: string; size: number; y: number }): Element => (
  <node name={name} y={y}>
    <RichText fontSize={size} horizontalAlign="center" />
  </node>
);

/** The controls between two hands of a friend room. */
export default prefab(() => (
  <node name="friendPrepare" w={700} h={88}>
    <PerpareArea_FriendRoom />
    <Sheet name="info_bg" w={400} h={150} y={148}>
      <node name="label_area">
        <Line name="roomid_label" size={34} y={40} />
        <Line name="playcount_label" size={24} y={-8} />
        <Line name="maxscore_label" size={24} y={-44} />
      </node>
    </Sheet>
    <TextButton name="btn_prepare" text="准备" w={216} x={-124} />
    <TextButton name="btn_invite" text="邀请好友" tone="sky" w={216} x={124} />
    <IconButton name="btn_cheer" icon={R.common.public.items[117]} caption="助威" x={330} active={false}>
      <RedDot name="red_point" x={30} y={40} active={false} />
    </IconButton>
  </node>
));
