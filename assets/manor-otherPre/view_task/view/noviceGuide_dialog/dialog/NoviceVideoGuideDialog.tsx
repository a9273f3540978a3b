/*
 * Shows a guide either as a video or as a set of pages, with one button to confirm.
 */
import { prefab, VideoPlayer } from '#engine';
import { DialogFrame, TextButton, Well } from '#client/kit/index.ts';
import { NoviceVideoGuideDialog } from '#client/src/manor/view_guide/NoviceVideoGuideDialog.ts';
import { Pages } from '../../../../../activity-assets/parts/steps.tsx';

/**
 * The well is 16 larger each way, leaving a rim of 8 around the film.
 */
const FILM = { w: 760, h: 469 };

/**
 * Both areas start hidden and share the middle, so just one should be shown. video_guide is hidden
 * on its own as well: showing nd_videoArea alone gives an empty well.
 */
export default prefab(() => (
  <node name="NoviceVideoGuideDialog" w={1334} h={750}>
    <NoviceVideoGuideDialog />
    <DialogFrame title=" " w={880} h={640}>
      <node name="nd_videoArea" y={36} active={false}>
        <Well w={FILM.w + 16} h={FILM.h + 16} />
        <node name="video_guide" {...FILM} active={false}>
          <VideoPlayer />
        </node>
      </node>
      <node name="nd_pageArea" y={40} scale={1.2} active={false}>
        <Pages />
      </node>
      <TextButton name="btn_know" text="知道了" y={-246} />
    </DialogFrame>
  </node>
));
