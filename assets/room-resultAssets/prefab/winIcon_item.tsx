import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Note, Picture } from '#client/kit/index.ts';
import { WinIconItem } from '#client/room/main/result/title/WinIconItem.ts';

/** A bonus in the strip of a result. */
export default prefab(() => (
  <node name="winIcon_item" w={80} h={98}>
    <WinIconItem />
    <Picture src={R.common.ui.cell_rare} w={66} h={66} y={14} />
    <Picture name="nodeWinIcon" src={R['room-resultAssets'].texture.winskill.winskill_1} y={15} />
    <Note name="label" size={20} bold y={-34} w={76} h={26} />
  </node>
));
