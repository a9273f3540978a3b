/*
 * Lays out the ability page: category tabs above a scrolling list with one row per ability. Two
 * components from the same module share the work, AbilityInfoUI on the page and AbilityItem on
 * each row. Tab changes go to onTab and row filling to onListAbilityRender, both named by string.
 */
import { Layout, prefab } from '#engine';
import {
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Progress,
  RoundButton,
  Row,
  Tabs,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { AbilityInfoUI, AbilityItem } from '#client/src/manor/view_role/AbilityInfoUI.ts';

/**
 * Rows are anchored at their top edge, which is why the y values inside are negative. With the
 * measured list mode, a row can grow downwards for lbl_desc without moving the icon, bar or
 * buttons. The effect name and number sit in a container that resizes to its contents, so the pair
 * stays centred on x 270 whatever the lengths.
 */
export default prefab(() => (
  <node name="AbilityInfoUI" w={810} h={522}>
    <AbilityInfoUI />
    <Tabs name="nd_capability" items={['全部', '农业', '动物', '制造']} on="onTab" x={-390} y={229} anchorX={0} />
    <Well w={800} h={464} y={-27} />
    <ListView name="sv_ability" w={784} h={448} y={-27} gap={8} mode="measured" render="onListAbilityRender">
      <Row w={784} h={148} anchorY={1}>
        <AbilityItem />
        <Picture name="sp_icon" w={96} h={96} x={-325} y={-58} />
        <Heading name="lbl_abilityName" size={28} align="left" x={-262} y={-30} w={130} />
        <Figures name="lbl_lv" size={23} align="left" x={-122} y={-30} />
        <Tag name="nd_job" tone="amber" w={72} x={-26} y={-30} />
        <Progress name="pb_exp" w={350} h={28} x={-87} y={-76}>
          <Figures name="lbl_exp" size={18} />
        </Progress>
        <RoundButton name="btn_add" sign="plus" tone="amber" size={42} x={118} y={-76} />
        <RoundButton name="btn_desc" sign="up" tone="wood" size={38} x={118} y={-27} />
        <Note name="lbl_desc" size={18} align="left" x={-262} y={-120} w={500} />
        <Note text="当前效果" size={18} x={270} y={-18} w={190} />
        <node x={270} y={-42} h={40}>
          <Layout resize="container" spacingX={6} />
          <Heading name="lbl_effectDec" size={22} />
          <Heading name="lbl_effectNum" size={24} color={INK.good} />
        </node>
        <TextButton name="btn_ability" text="详情" tone="jade" size="s" x={270} y={-93} />
      </Row>
    </ListView>
  </node>
));
