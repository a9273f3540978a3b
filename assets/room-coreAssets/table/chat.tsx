/*
 * Builds the chat panel of the table, which starts hidden: quick phrases, expressions and
 * push-to-talk. `Phrase` and `Expression` are the templates that the two list views take as
 * children, each list naming its render handler as a string (`onRow`, `onExpreItemRender`), so a
 * renamed handler must be changed here too. Both lists lie on one sheet; the expression page
 * starts inactive, so the phrases show first.
 */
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
  Shade,
  Sheet,
  Tabs,
  TextButton,
} from '#client/kit/index.ts';
import { ChatExpreItem } from '#client/room/main/chat/ChatExpreItem.ts';
import { ChatExpressionPage } from '#client/room/main/chat/ChatExpressionPage.ts';
import { ChatMsgItem } from '#client/room/main/chat/ChatMsgItem.ts';
import { ChatPanel } from '#client/room/main/chat/ChatPanel.ts';
import { PushToTalk } from '#client/room/main/chat/PushToTalk.ts';

const { ui } = R.common;

/**
 * Other places derive from this size: the tabs at `SIZE.h / 2 + 22` = 272 stand just above the
 * sheet's upper edge at 250.
 */
const SIZE = { w: 420, h: 500 };
/**
 * Leaves a margin of 16 on both sides: 420 - 32 = 388.
 */
const INSIDE = SIZE.w - 32;
/** X of the panel in a window of normal width. */
const PLACE = 433;

const Phrase = (): Element => (
  <PictureButton face={ui.row} w={INSIDE} h={56}>
    <ChatMsgItem />
    <Note name="msgtitle_label" size={21} color={INK.main} align="left" x={24 - INSIDE / 2} w={INSIDE - 64} />
    <Picture name="lock" src={ui.sign_lock} color={INK.faint} w={26} h={26} x={INSIDE / 2 - 30} active={false} />
  </PictureButton>
);

/**
 * Three cells and two gaps of 10 take 3 * 122 + 20 = 386 of the 388 units in a row, so a wider
 * cell no longer fits three columns.
 */
const CELL = { w: 122, h: 146 };

/**
 * The caption, the price and the remaining time share the place at y -54 and start inactive. Two
 * of them shown at once would overlap.
 */
const Expression = (): Element => (
  <PictureButton face={ui.cell_common} {...CELL}>
    <ChatExpreItem />
    <Picture name="expression" w={108} h={108} y={14} />
    <Note name="lab" text="未解锁" size={18} bold color={INK.soft} y={-54} active={false} />
    <node name="nd_diamondArea" y={-54} active={false}>
      <Picture name="img_moneyIcon" w={26} h={26} x={-18} />
      <Figures name="lbl_moneyCount" size={20} x={14} w={40} />
    </node>
    <Note name="lbl_surplusTime" size={18} y={-54} w={112} h={22} active={false} />
  </PictureButton>
);

/**
 * The list is 370 high around y -46, so its top is at 139, which leaves 8 units below the strip of
 * packs that ends at 147. The strip starts empty; the script gets the prefab for its buttons as
 * `nd_btnTemp`.
 */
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
      <ListView
        name="scrollView"
        w={INSIDE}
        h={SIZE.h - 32}
        edges={{ top: 16, bottom: 16 }}
        gap={8}
        mode="measured"
        render="onRow"
      >
        <Phrase />
      </ListView>
      <Expressions />
    </Sheet>
    <node name="nd_talkArea">
      <PushToTalk />
      <TextButton name="btn_microphone" text="按住说话" tone="jade" w={INSIDE} y={52 - SIZE.h / 2} />
      <node name="bg_talking_node" active={false}>
        <node name="talking_mask_node" />
        <Shade w={260} h={240} />
        <Picture name="bg_cancel" src={ui.round_coral} w={130} h={134} y={24} />
        <Picture name="icon_cancel" src={ui.sign_close} w={84} h={84} y={26} />
        <Picture name="icon_microphone" src={R['room-coreAssets'].texture.microphone} w={110} h={110} x={-28} y={24} />
        <Picture name="icon_talk" src={ui.sign_sound} w={64} h={64} x={58} y={24} />
        <Note text="上滑取消" size={22} color={INK.white} y={-84} />
      </node>
    </node>
    <node name="nd_tipsBubble" active={false}>
      <node name="mask" />
      <Bubble w={330} h={110} x={-110} y={-206}>
        <node name="nd_hint" w={330} h={110} />
        <Note text="滑动可查看更多快捷聊天哦" size={22} color={INK.main} y={24} />
        <TextButton name="btn_iknow" text="知道了" size="s" y={-26} />
      </Bubble>
    </node>
  </node>
);
