/*
 * Lays out a query page: the player picks a current title from a drop-down list and enters an
 * imprint count on the left, and the right panel has room for next season's starting rank. The two
 * panels are 420 wide at x -242 and 242, which leaves a gap of 64, exactly the width of the round
 * arrow between them.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { TitleQuery } from '#client/hall/titleRules/TitleQuery.ts';
import { TitleQueryListItem } from '#client/hall/titleRules/TitleQueryListItem.ts';
import { Field, Heading, INK, ListView, PAGE, Picture, Reading, RoundButton, TextButton } from '#client/kit/index.ts';

/**
 * public is a reserved word in modules and can't name a variable, so it is renamed to shared.
 */
const { ui, title, public: shared } = R.common;
const { titleStage, titleHead } = shared.texture.titleStage;
/**
 * The height shows five rows of 46. Centred at y -116, the list reaches up to -1, just below the
 * well of the same width that shows the chosen title.
 */
const LIST = { w: 250, h: 230 };

/**
 * nd_mask spans the full 1334 by 750 at an opacity of 1, so it is practically invisible. It has to
 * stay before nd_titleList, or it would lie over the list.
 */
export default prefab(() => (
  <node name="titleQuery" {...PAGE}>
    <TitleQuery />
    <Reading text="选择当前头衔，即可查询下季度头衔等级" y={174} size={23} color={INK.soft} />
    <Picture src={ui.sheet} w={420} h={240} x={-242} y={24} />
    <Picture src={ui.sheet} w={420} h={240} x={242} y={24} />
    <Picture src={ui.round_jade} w={64} h={68} y={24}>
      <Picture src={ui.sign_next} w={44} h={44} y={2} />
    </Picture>
    <Picture name="nd_titleBg" src={titleStage.titleStage_00} x={-242} y={96} scale={1.25}>
      <Picture name="nd_titleNameInBg" src={titleHead.titleHead_00} y={1} />
    </Picture>
    <Reading text="当前头衔" x={-424} y={28} size={22} bold align="left" />
    <Picture src={ui.well} w={250} h={54} x={-178} y={28}>
      <Heading name="nd_titleName" x={-108} size={26} align="left" w={150} />
    </Picture>
    <RoundButton name="btn_dropDown" sign="down" size={44} x={-80} y={29} />
    <Reading text="头衔印记" x={-424} y={-42} size={22} bold align="left" />
    <Field name="comp_editBox" w={250} x={-178} y={-42} maxLength={4} />
    <Picture src={title.imprint} x={-80} y={-42} w={38} h={38} />
    <Reading text="下赛季初始段位" x={242} y={96} size={23} bold />
    <Heading name="ltxt_nextInfo" x={242} y={6} size={38} w={380} color={INK.gain} />
    <TextButton name="btn_query" text="立即查询" y={-150} />
    <Picture name="nd_mask" src={ui.pixel} w={1334} h={750} opacity={1} active={false} />
    <ListView name="nd_titleList" render="onTitleRender" {...LIST} x={-178} y={-116} gap={0}>
      <node w={LIST.w - 8} h={46}>
        <TitleQueryListItem />
        <Picture src={ui.row} w={LIST.w - 8} h={46} />
        <Heading name="label" size={24} />
      </node>
    </ListView>
  </node>
));
