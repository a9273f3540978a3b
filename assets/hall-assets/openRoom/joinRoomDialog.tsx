import { prefab } from '#engine';
import { Friend_JoinRoomDialog } from '#client/hall/openRoom/Friend_JoinRoomDialog.ts';
import { DialogFrame, Figures, Note, TextButton, Well } from '#client/kit/index.ts';

const KEY = { w: 170, h: 72 };
const digits = Array.from({ length: 10 }, (_, digit) => digit);

/** 1 to 9 in rows of three, 0 below them. */
const placeOf = (digit: number): { x: number; y: number } => {
  const at = digit === 0 ? 10 : digit - 1;
  return { x: ((at % 3) - 1) * (KEY.w + 14), y: 48 - Math.floor(at / 3) * (KEY.h + 8) };
};

export default prefab(() => (
  <node name="joinRoomDialog">
    <Friend_JoinRoomDialog />
    <DialogFrame title="加入房间" w={640} h={560}>
      <Note text="请输入六位房间号" size={20} y={206} />
      <node y={146}>
        {digits.slice(0, 6).map((i) => (
          <Well w={82} h={86} x={(i - 2.5) * 92} />
        ))}
        <node name="roomLabel">
          {digits.slice(0, 6).map((i) => (
            <Figures name={`cin_${i}`} size={46} x={(i - 2.5) * 92} />
          ))}
        </node>
      </node>
      <node name="number_btn">
        {digits.map((digit) => (
          <TextButton name={`btn_${digit}`} text={String(digit)} tone="jade" w={KEY.w} {...placeOf(digit)} />
        ))}
      </node>
      <TextButton name="clear_btn" text="清空" tone="wood" w={KEY.w} x={-KEY.w - 14} y={placeOf(0).y} />
      <TextButton name="delete_btn" text="删除" tone="wood" w={KEY.w} x={KEY.w + 14} y={placeOf(0).y} />
    </DialogFrame>
  </node>
));
