import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ShareTalkTeachDialog } from '#client/activity/shareTalk/ShareTalkTeachDialog.ts';
import {
  DialogFrame,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  RoundButton,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const PAGE = { w: 560, h: 230 };

export default prefab(() => (
  <node name="shareTalkTeachDialog">
    <ShareTalkTeachDialog />
    <DialogFrame title="提 示" w={780} h={560}>
      <Note text="从分享的话题中 点进来即可获得奖励" size={21} y={186} />
      <Heading name="lbl_step" size={26} color={INK.gold} y={142} />
      <Well w={PAGE.w + 16} h={PAGE.h + 16} y={-6} />
      <ListView name="list" {...PAGE} y={-6} gap={0} across mode="pages" render="onStep">
        <node {...PAGE}>
          <Picture name="sp_picture" src={R['activity-assets'].texture.gift.circle} w={110} h={110} y={32} />
          <Note name="lbl_text" size={21} color={INK.main} y={-72} w={520} h={54} />
        </node>
      </ListView>
      <RoundButton name="btn_left" sign="back" x={-334} y={-6} />
      <RoundButton name="btn_right" sign="next" x={334} y={-6} />
      <Note name="lbl_page" size={19} bold y={-148} />
      <TextButton name="btn_again" text="再次分享" tone="wood" x={-134} y={-200} />
      <TextButton name="btn_known" text="知道了" x={134} y={-200} />
    </DialogFrame>
  </node>
));
