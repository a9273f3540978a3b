import { Camera, prefab, SceneAsset } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Backdrop, Field, Picture, Reading, Sheet, TextButton } from '#client/kit/index.ts';
import { Stage } from '#client/src/boot/Stage.ts';

const { bg_login, logo } = R.RLogin.texture;
const { toast, waits, netTips } = R.common.overlay;

/** The first scene: every screen opens on its canvas. */
export default new SceneAsset(
  prefab(() => (
    <node name="Canvas" w={1334} h={750}>
      <Stage pre_toast={toast} pre_waits={waits} pre_netTips={netTips} />
      <node name="Main Camera">
        <Camera />
      </node>
      <node name="nd_bg">
        <Backdrop src={bg_login} />
      </node>
      <node name="nd_stagebackGround">
        <Picture src={logo} y={170} />
      </node>
      <Sheet name="nd_developer" w={520} h={300} y={-160}>
        <Reading text="账号" x={-200} y={90} />
        <Field name="edit_account" w={330} x={50} y={90} />
        <Reading text="新手" x={-200} y={20} />
        <Field name="edit_forceToHall" w={330} x={50} y={20} />
        <TextButton name="btn_enter" text="进入" y={-80} />
      </Sheet>
    </node>
  )),
);
