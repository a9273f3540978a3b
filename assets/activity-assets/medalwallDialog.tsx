/*
 * Builds the medal wall: a list whose rows each hold four medals and a tip bubble. The pictures
 * for the medals go to NewMedalWallDialog as one array, while names, goals and icons in the rows
 * stay blank until run time. The Medal helper keeps the four places in a row identical apart from
 * x.
 */
import { type Element, prefab, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { MedalKindItem } from '#client/hall/medal/MedalKindItem.ts';
import { NewMedalWallDialog } from '#client/hall/medal/NewMedalWallDialog.ts';
import { INK, ListView, Note, Picture, RoundButton, Row, Well } from '#client/kit/index.ts';

const { gift, profile, record } = R['activity-assets'].texture;
const { ui, grade, public: shared } = R.common;

/**
 * The order is part of what the component receives, so inserting or moving an entry shifts the
 * index of those after it.
 */
const PICTURES = [
  gift.sign,
  profile.record,
  profile.bomb,
  shared.items[50],
  record.record_role_0,
  gift.video,
  shared.items[5],
];

/**
 * Both stars sit at the same point, with star_finish drawn above star_unfinish.
 */
const Medal = ({ x }: { x: number }): Element => (
  <node w={170} h={140} x={x}>
    <Picture src={ui.medallion} w={84} h={84} y={25} />
    <Picture name="icon" w={55} h={55} y={25} />
    <Picture name="star_unfinish" src={grade.star_ash} w={30} h={30} x={31} y={-4} />
    <Picture name="star_finish" src={grade.star_bright} w={30} h={30} x={31} y={-4} />
    <Note name="lbl_name" size={18} bold color={INK.main} y={-32} />
    <Note name="lbl_goal" size={18} y={-54} />
  </node>
);

/**
 * Medals are 170 wide and 192 apart, leaving 22 between them. The tip follows the medals in the
 * row so that it is drawn over them.
 */
export default prefab(() => (
  <node name="medalwallDialog" w={810} h={522}>
    <NewMedalWallDialog spr_medal={PICTURES as never} />
    <RoundButton name="btn_help" sign="help" size={44} x={372} y={236} />
    <Well w={810} h={460} y={-26} />
    <ListView name="list" w={792} h={442} y={-26} gap={9} render="onMedalItemRender">
      <Row w={792} h={140}>
        <MedalKindItem />
        <node name="nd_medals">
          {[-288, -96, 96, 288].map((x) => (
            <Medal x={x} />
          ))}
        </node>
        <node name="nd_tip">
          <Picture name="tip_bg" src={ui.bubble_right} w={210} h={70} />
          <node name="rtx_tip">
            <RichText fontSize={19} maxWidth={180} />
          </node>
        </node>
      </Row>
    </ListView>
  </node>
));
