/*
 * Builds the two bars shown during a visit: the owner's details with the like and friend buttons
 * at the top centre, and the way to friends and back home at the lower right. The root starts
 * inactive, so nothing shows until other code turns it on. The like button and the like count
 * share x 58, and the buttons for adding and deleting a friend share x 216, so one of each pair
 * has to be hidden.
 */
import { type Element, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  EDGE,
  Figures,
  Heading,
  IconButton,
  INK,
  OffCorner,
  Picture,
  Reading,
  Shade,
  TextButton,
} from '#client/kit/index.ts';
import { ManorMapAccessFriendUI } from '#client/src/manor/core/map/map_ui/ManorMapAccessFriendUI.ts';

const { scene } = R['manor-res'];
const { icon } = R['hall-coreAssets'].texture;
/**
 * `border_0` is the frame the head starts with. At 112 against a head of 66 it is about 1.7 times
 * as large, which leaves room for ornaments around the face.
 */
const { border } = R.common.dressup.texture;

/** The controls on another player's farm. */
export const VisitBars = (): Element => (
  <node name="nd_visit" active={false}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <ManorMapAccessFriendUI />
    <node name="topArea" w={640} h={92}>
      <Widget top={10} centerX={0} />
      <Shade w={640} h={84} />
      <Picture name="sp_head" w={66} h={66} x={-268} />
      <Picture name="sp_border" src={border.border_0} w={112} h={112} x={-268} />
      <Heading name="lbl_manorName" size={26} color={INK.white} edge={EDGE.dark} align="left" x={-216} y={15} w={180} />
      <Reading name="lbl_level" size={20} bold color={0xffe08a} align="left" x={-216} y={-17} />
      <TextButton name="btn_clickZan" text="点赞" tone="coral" size="s" w={130} x={58} icon={scene.like} />
      <node name="nd_allZan" x={58}>
        <Picture src={scene.like} w={38} h={38} x={-28} />
        <Figures name="lbl_like" size={27} color={INK.white} edge={EDGE.dark} align="left" />
      </node>
      <TextButton name="btn_addFriend" text="加好友" tone="jade" size="s" w={140} x={216} />
      <TextButton name="btn_delFriend" text="删除好友" tone="wood" size="s" w={140} x={216} />
    </node>
    <node name="bottomArea" w={330} h={100}>
      <Widget right={20} bottom={12} />
      <OffCorner />
      <Shade w={330} h={94} />
      <IconButton name="btn_friend" icon={scene.friend} caption="好友" edge={EDGE.jade} x={-106} />
      <TextButton name="btn_backManor" text="回庄园" w={200} x={52} icon={icon.farm} />
    </node>
  </node>
);
