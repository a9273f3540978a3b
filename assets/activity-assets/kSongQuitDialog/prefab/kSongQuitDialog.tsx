/*
 * Lays out the quit dialog by handing a return button to the shared Steps part, which takes the
 * title as well.
 */
import { prefab } from '#engine';
import { KsongQuitDialog } from '#client/activity/ksongQuit/KsongQuitDialog.ts';
import { TextButton } from '#client/kit/index.ts';
import { Steps } from '../../parts/steps.tsx';

export default prefab(() => (
  <node name="kSongQuitDialog">
    <KsongQuitDialog />
    <Steps title="在这里可以找回小游戏">
      <TextButton name="btn_quit" text="返回全民k歌" w={260} y={-208} />
    </Steps>
  </node>
));
