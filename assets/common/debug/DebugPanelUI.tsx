/*
 * Builds the debug tools: a main command panel, three viewers for items, textures and atlas pages,
 * and a small panel for frame timings. The root carries `DebugPanelUI`, and the viewers and the
 * timing panel each add a component of their own. Every panel starts inactive. The four large ones
 * have the same size and centre, so the later siblings cover the earlier ones when several are
 * shown, and each blocks input to what lies beneath.
 */
import { BlockInput, type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  CheckBox,
  Field,
  INK,
  ListView,
  LongText,
  Note,
  Picture,
  RoundButton,
  SectionTitle,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import { DebugDyAltasPanelUi } from '#client/src/framework/debug/panel/DebugDyAltasPanelUi.ts';
import { DebugFPSPanelUI } from '#client/src/framework/debug/panel/DebugFPSPanelUI.ts';
import { DebugItemInfoPanelUI } from '#client/src/framework/debug/panel/DebugItemInfoPanelUI.ts';
import { DebugPanelUI } from '#client/src/framework/debug/panel/DebugPanelUI.ts';
import { DebugTexturesPanelUi } from '#client/src/framework/debug/panel/DebugTexturesPanelUi.ts';

/**
 * Width of the four large panels. The close buttons take their x from it, 900 / 2 - 30 = 420,
 * which keeps them in the top right corner.
 */
const W = 900;
/**
 * Small button with a default width of 150. The props are spread after the defaults, so a caller's
 * `w` wins; placed before them, it would be overwritten. Passing `w` as an explicit undefined
 * would also remove the default.
 */
const Button = (props: { name: string; text: string; x: number; y: number; w?: number }): Element => (
  <TextButton size="s" tone="jade" w={150} {...props} />
);

/**
 * Holds the command fields and buttons but no component of its own, so the names here are for the
 * root component to find. The hints show the expected input: a task is three comma-separated
 * values (type, id, target), and items are `id|num` pairs joined by commas, for example
 * `5|10,50|2`. The caption of the network log button includes its state and starts as off, so it
 * has to be updated whenever that state changes.
 */
const Main = (): Element => (
  <Sheet name="pannel" w={W} h={600} active={false}>
    <BlockInput />
    <Note text="实用工具" size={26} bold color={INK.main} y={268} />
    <Button name="btn_open_texture_panel" text="贴图内存查看" x={-335} y={210} w={165} />
    <Button name="btn_dyaltas_panel" text="动态图集查看" x={-160} y={210} w={165} />
    <Button name="btn_performance_fps" text="每帧性能数据" x={15} y={210} w={165} />
    <Button name="btn_open_viz_items_panel" text="道具数据表" x={182} y={210} />
    <Button name="btn_open_cards_panel" text="牌型测试" x={338} y={210} />
    <SectionTitle text="GM工具命令" x={-420} y={150} />
    <Field name="edit_msg" w={600} hint="示例:gainTextInfo|1" x={-120} y={106} />
    <Button name="btn_send_msg" text="发送协议" x={330} y={106} />
    <Field name="ed_task" w={420} hint="示例:任务类型,任务id,目标值" x={-210} y={40} />
    <CheckBox name="check_task" text="重置" x={40} y={40} />
    <Button name="btn_clearTask" text="任务修改" x={180} y={40} w={130} />
    <Button name="btn_taskAct" text="活跃任务重置" x={340} y={40} w={170} />
    <SectionTitle text="GM道具命令" x={-420} y={-20} />
    <Field name="edit_add_item" w={500} hint="示例: id|num,id|num" x={-170} y={-64} />
    <Button name="btn_gm_add_item" text="增加" x={170} y={-64} />
    <Button name="btn_gm_deduct_item" text="扣除" x={335} y={-64} />
    <Field name="edit_itemNum" w={200} hint="输入数量" x={-320} y={-134} />
    <Button name="btn_add_coin" text="游戏豆" x={-130} y={-134} />
    <Button name="btn_add_money" text="纸币" x={30} y={-134} />
    <Button name="btn_add_diamond" text="金条" x={190} y={-134} />
    <Button name="btn_add_manorExp" text="庄园经验" x={350} y={-134} />
    <Field name="edit_payorder" w={260} hint="输入订单号" x={-290} y={-200} />
    <Button name="btn_payorder" text="完成订单" x={-70} y={-200} />
    <Button name="btn_open_net_log_panel" text="网络日志记录:关" x={-320} y={-260} w={210} />
    <Button name="btn_net_log_status" text="网络日志导出" x={-100} y={-260} w={190} />
    <Button name="btn_open_manor_items_panel" text="庄园道具表" x={95} y={-260} w={170} />
  </Sheet>
);

/**
 * The search field takes an item id, a type id or a name, as its hint says. Results go into one
 * long text, not a list of cells. That text covers y 180 down to -280, which keeps it below the
 * search row and inside the panel's lower edge at -300.
 */
const Items = (): Element => (
  <Sheet name="items_info_panel" w={W} h={600} active={false}>
    <BlockInput />
    <DebugItemInfoPanelUI />
    <Field name="edit_item" w={380} hint="道具ID、类型ID、名称" x={-230} y={250} />
    <Button name="btn_search" text="查找" x={50} y={250} w={120} />
    <Button name="btn_reset" text="查看全部" x={190} y={250} w={130} />
    <Button name="btn_back" text="返回主界面" x={350} y={250} w={160} />
    <Note text="道具数据查询结果：" size={20} y={204} />
    <LongText name="msg_list" w={840} h={460} y={-50} size={18} />
  </Sheet>
);

/**
 * Three cells of 270 make 810 and fit the list's 860. The file-like label under the picture is the
 * one captioned as copying the uuid. `btn_exit` and `onRenderList` also occur in `Pages`, so look
 * them up from this panel and not from the root, where the name is ambiguous.
 */
const Textures = (): Element => (
  <Sheet name="nd_textUiPage" w={W} h={600} active={false}>
    <BlockInput />
    <DebugTexturesPanelUi />
    <Note text="当前内存中的贴图资源" size={24} bold color={INK.main} y={268} />
    <Note name="lbl_textureSize" size={20} y={234} />
    <RoundButton name="btn_exit" sign="close" tone="coral" x={W / 2 - 30} y={270} />
    <ListView name="comp_textureList" w={860} h={500} y={-40} columns={3} render="onRenderList">
      <node w={270} h={200}>
        <Picture name="nd_img" w={200} h={140} y={26} />
        <Note name="lbl_uuid" size={14} y={-58} w={260} h={20} />
        <Note name="lbl_texName" text="点击copy uuid" size={16} color={INK.link} y={-82} />
      </node>
    </ListView>
  </Sheet>
);

/**
 * Shows atlas pages large, two to a row: 2 * 425 = 850 within 860. The shade behind a page is 15
 * wider and higher than the picture, so a border of 7.5 marks the page's edge even where the page
 * is transparent.
 */
const Pages = (): Element => (
  <Sheet name="nd_dyAltasUiPage" w={W} h={600} active={false}>
    <BlockInput />
    <DebugDyAltasPanelUi />
    <Note text="当前内存中的自动图集资源" size={24} bold color={INK.main} y={268} />
    <RoundButton name="btn_exit" sign="close" tone="coral" x={W / 2 - 30} y={270} />
    <ListView name="comp_dyAltasList" w={860} h={530} y={-25} columns={2} render="onRenderList">
      <node w={425} h={425}>
        <Picture src={R.common.ui.shade} w={425} h={425} />
        <Picture name="nd_img" w={410} h={410} />
      </node>
    </ListView>
  </Sheet>
);

/**
 * The timing panel has no `BlockInput`, unlike the large ones. It spans x -665 to -455 and the
 * large panels begin at -450, so both can be read at once. Its labels are left-aligned at -95, 10
 * units inside the panel's left edge. The round button starts inactive at y -700, far below the
 * panels, so it needs a new position as well as activation to appear near them.
 */
export default prefab(() => (
  <node name="DebugPanelUI">
    <DebugPanelUI />
    <Main />
    <Items />
    <Textures />
    <Pages />
    <Picture name="fps_panel" src={R.common.ui.shade} w={210} h={260} x={-560} active={false}>
      <DebugFPSPanelUI />
      <Note name="label_cc_ms" size={16} color={INK.white} align="left" x={-95} y={40} />
      <Note name="label_comp_ms" size={14} color={INK.white} align="left" x={-95} y={-70} />
    </Picture>
    <RoundButton name="button" sign="edit" tone="wood" x={-640} y={-700} active={false} />
  </node>
));
