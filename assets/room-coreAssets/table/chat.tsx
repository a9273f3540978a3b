import { BlockInput, type Element, Layout, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Bubble,
  Figures,
  INK,
  ListView,
  Note,
  Picture,
  PictureButton,
  Sheet,
  Tabs,
  TextButton,
} from '#client/kit/index.ts';
import { ChatExpreItem } from '#client/room/main/chat/ChatExpreItem.ts';
import { ChatExpressionPage } from '#client/room/main/chat/ChatExpressionPage.ts';
import { ChatMsgItem } from '#client/room/main/chat/ChatMsgItem.ts';
import { ChatPanel } from '#client/room/main/chat/ChatPanel.ts';

const { ui } = R.common;

const SIZE = { w: 420, h: 500 };
const INSIDE = SIZE.w - 32;
/** From the middle of a usual window to that of the panel. */
const PLACE = 433;

const Phrase = (): Element => (
  <PictureButton face={ui.row} w={INSIDE} h={56}>
    <ChatMsgItem />
    <Note name="msgtitle_label" size={21} color={INK.main} align="left" x={24 - INSIDE / 2} w={INSIDE - 64} />
    <Picture name="lock" src={ui.sign_lock} color={INK.faint} w={26} h={26} x={INSIDE / 2 - 30} active={false} />
  </PictureButton>
);

const CELL = { w: 122, h: 146 };

const Expression = (): Element => (
  <PictureButton face={ui.cell_common} {...CELL}>
    <ChatExpreItem />
    <Picture name="expression" w={108} h={108} y={14} />
    <Note name="lab" text="未解锁" size={18} bold color={INK.soft} y={-54} active={false} />
    <node name="nd_diamondArea" y={-54} active={false}>
      <Picture name="img_moneyIcon" w={26} h={26} x={-18} />
      <Figures name="lbl_moneyCount" size={20} x={14} w={40} />
    </node>
    <Note name="lbl_surplusTime" size={16} y={-54} w={112} h={22} active={false} />
  </PictureButton>
);

const Expressions = (): Element => (
  <node name="comp_expressionPage" active={false}>
    <ChatExpressionPage nd_btnTemp={R['room-coreAssets'].prefab.pre_expressionPack} />
    <node name="nd_selectArea" w={INSIDE} h={78} y={186}>
      <Layout spacingX={8} />
    </node>
    <ListView
      name="comp_expressionList"
      w={INSIDE}
      h={SIZE.h - 130}
      y={-46}
      columns={3}
      gap={10}
      render="onExpreItemRender"
    >
      <Expression />
    </ListView>
  </node>
);

/** Opens above the button of the chat. */
export const Chat = (): Element => (
  <node name="nd_chatPanel" x={PLACE} active={false} h={SIZE.h}>
    <ChatPanel />
    <Widget bottom={78} />
    <node name="panel_mask_node" />
    <Sheet {...SIZE}>
      <BlockInput />
      <Tabs items={['语音', '表情']} on="onTab" w={150} x={-46} y={SIZE.h / 2 + 22} />
      <ListView name="scrollView" w={INSIDE} h={SIZE.h - 32} gap={8} mode="measured" render="onRow">
        <Phrase />
      </ListView>
      <Expressions />
    </Sheet>
    <node name="nd_tipsBubble" active={false}>
      <node name="mask" />
      <Bubble w={330} h={110} x={-110} y={-206}>
        <Note text="滑动可查看更多快捷聊天哦" size={22} color={INK.main} y={24} />
        <TextButton name="btn_iknow" text="知道了" size="s" y={-26} />
      </Bubble>
    </node>
  </node>
);
