import { type Element, Layout, prefab } from '#engine';
import { SafeBoxDialog } from '#client/activity/safeBoxDialog/SafeBoxDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Figures,
  INK,
  Note,
  Picture,
  PictureButton,
  RoundButton,
  Sheet,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const { ui, public: shared } = R.common;

const KEY = { w: 104, h: 66 };
const GAP = 10;

const Balance = ({ caption, name, y }: Record<'caption' | 'name', string> & { y: number }): Element => (
  <node y={y}>
    <Note text={caption} size={20} bold align="left" x={-176} y={42} />
    <Well w={360} h={54}>
      <Picture src={shared.items[50]} w={38} h={38} x={-152} />
      <Figures name={name} text="0" size={26} x={14} w={280} />
    </Well>
  </node>
);

/** 1 to 9 in rows, and 0 below the 8. The keys stand in the order of their digits. */
function Key({ digit }: { digit: number }): Element {
  const place = digit === 0 ? 10 : digit - 1;
  const x = ((place % 3) - 1) * (KEY.w + GAP);
  const y = -Math.floor(place / 3) * (KEY.h + GAP);
  return (
    <PictureButton name={`key${digit}`} face={ui.btn_wood_m} down={ui.btn_wood_m_down} x={x} y={y} {...KEY}>
      <ButtonText text={String(digit)} size={32} edge={EDGE.wood} y={3} />
    </PictureButton>
  );
}

const Edit = ({ name, text, x }: { name: string; text: string; x: number }): Element => (
  <TextButton name={name} text={text} tone="coral" size="s" w={KEY.w} h={KEY.h} x={x} y={-3 * (KEY.h + GAP)} />
);

const AutomaticStore = (): Element => (
  <Sheet tone="sky" w={380} h={72} y={-76}>
    <Note name="lbl_autoInTips" text="自动储存" size={21} bold align="left" x={-168} w={146} h={30} />
    <PictureButton
      name="btn_buy"
      face={ui.btn_jade_s}
      down={ui.btn_jade_s_down}
      off={ui.btn_off_s}
      w={110}
      h={50}
      x={62}
    >
      <node h={30} y={3}>
        <Layout resize="container" spacingX={4} />
        <Picture src={shared.items[5]} w={28} h={28} />
        <ButtonText name="lbl_price" size={24} edge={EDGE.jade} />
      </node>
    </PictureButton>
    <RoundButton name="btn_help" sign="help" tone="sky" size={42} x={156} />
  </Sheet>
);

export default prefab(() => (
  <node name="safeBoxDialog">
    <SafeBoxDialog />
    <DialogFrame size="m" w={860} title="保险箱">
      <node x={-206} y={20}>
        <Balance caption="携带游戏豆" name="bring_label" y={120} />
        <Balance caption="保险箱游戏豆" name="save_label" y={18} />
        <AutomaticStore />
        <TextButton name="btn_deposit" text="存 入" w={182} x={-98} y={-188} />
        <TextButton name="btn_takeout" text="取 出" tone="jade" w={182} x={98} y={-188} />
      </node>
      <node x={206} y={20}>
        <Well w={332} h={58} y={150}>
          <Figures name="input_label" size={28} color={INK.main} w={300} />
        </Well>
        <node name="numArr" y={76}>
          {[0, 1, 2, 3, 4, 5, 6, 7, 8, 9].map((digit) => (
            <Key digit={digit} />
          ))}
        </node>
        <node y={76}>
          <Edit name="btn_clear" text="清空" x={-KEY.w - GAP} />
          <Edit name="btn_delete" text="删除" x={KEY.w + GAP} />
        </node>
      </node>
    </DialogFrame>
  </node>
));
