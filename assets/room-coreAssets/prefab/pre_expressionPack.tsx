import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture, PictureButton } from '#client/kit/index.ts';

const { ui } = R.common;

export default prefab(() => (
  <PictureButton name="pre_expressionPack" face={ui.cell_common} w={70} h={70}>
    <Picture name="nd_selectbg" src={ui.cell_chosen} w={78} h={78} active={false} />
    <Picture name="img" w={60} h={60} />
  </PictureButton>
));
