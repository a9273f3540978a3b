import { type Element, Layout, Mask, prefab, ScrollView, ToggleGroup } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { PersonalNewDialog } from '#client/activity/personalDialog/PersonalNewDialog.ts';
import { DialogFrame, Note, RedDot, SideTab } from '#client/kit/index.ts';

const { profile } = R['activity-assets'].texture;
const { face } = R.common.public.texture.special;

const TABS = [
  { text: '资料', icon: face },
  { text: '战绩', icon: profile.record },
  { text: '成就', icon: profile.rank },
  { text: '身份', icon: profile.medal },
  { text: '庄园收益', icon: profile.farm },
  { text: '装扮', icon: profile.dress },
] as const;
const COLUMN = { w: 206, h: 500 };

const Tabs = (): Element => (
  <node name="sv_tag" {...COLUMN} x={-413} y={-22}>
    <ScrollView vertical horizontal={false} />
    <node name="view" {...COLUMN}>
      <Mask />
      <node name="content" y={COLUMN.h / 2} w={COLUMN.w} anchorY={1}>
        <Layout type="vertical" resize="container" />
        <node name="nd_tag" w={COLUMN.w}>
          <ToggleGroup />
          <Layout type="vertical" spacingY={4} resize="container" />
          {TABS.map(({ text, icon }, index) => (
            <SideTab text={text} icon={icon} data={String(index)} on="onTab">
              <RedDot name="red_point" x={84} y={32} active={false} />
            </SideTab>
          ))}
        </node>
      </node>
    </node>
  </node>
);

export default prefab(() => (
  <node name="personalNewDialog">
    <PersonalNewDialog />
    <DialogFrame title="个人中心">
      <Tabs />
      <node name="nd_page" x={101} y={-12}>
        {TABS.map(() => (
          <node w={810} h={522} active={false} />
        ))}
      </node>
      <Note name="lbl_loading" text="加载中..." size={22} x={101} active={false} />
    </DialogFrame>
  </node>
));
