import { prefab } from '#engine';
import { Friend_JoinRoomDialog } from '#client/hall/openRoom/Friend_JoinRoomDialog.ts';
import { DialogFrame, Figures, Keypad, Note, Well } from '#client/kit/index.ts';

const CELLS = [0, 1, 2, 3, 4, 5];

export default prefab(() => (
  <node name="joinRoomDialog">
    <Friend_JoinRoomDialog />
    <DialogFrame title="加入房间" w={640} h={560}>
      <Note text="请输入六位房间号" size={20} y={206} />
      <node y={146}>
        {CELLS.map((i) => (
          <Well w={82} h={86} x={(i - 2.5) * 92} />
        ))}
        <node name="roomLabel">
          {CELLS.map((i) => (
            <Figures name={`cin_${i}`} size={46} x={(i - 2.5) * 92} />
          ))}
        </node>
      </node>
      <Keypad digits="number_btn" clear="clear_btn" erase="delete_btn" w={170} y={46} />
    </DialogFrame>
  </node>
));
