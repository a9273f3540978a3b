/*
 * Builds the dialog for dressing up buildings in three columns: the types on the left, a preview
 * on a meadow in the middle, and the dresses of the chosen type on the right. The types are filled
 * through onTypeRender and the dresses through onDressRender. The preview can show a still
 * picture, nd_icon, or an animation, sp_icon, and its button applies the dress.
 */
import { prefab, Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Sheet,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { BuildDressDialog } from '#client/src/manor/view_dress/BuildDressDialog.ts';

/**
 * `public` is reserved in modules and is therefore renamed.
 */
const { ui, public: shared } = R.common;
const { scene } = R['manor-res'];

/**
 * The cast to never switches off the type check for `backgrounds`, so the compiler won't notice a
 * wrong order or number of sheets. Three cards fill a line of the list exactly, 3 * 164 + 2 * 8 =
 * 508; a wider card or gap needs a wider list. At the foot of a card nd_use, nd_get and nd_desc
 * overlap, so one at most should show. Several texts are named `label`, and nd_beautiful occurs in
 * the card as well as in the dialog, so look them up through their parents.
 */
export default prefab(() => (
  <node name="BuildDressDialog">
    <BuildDressDialog backgrounds={[ui.sheet, ui.sheet_amber] as never} />
    <DialogFrame title="装扮">
      <ListView name="dressTypeList" w={104} h={456} x={-462} y={-8} gap={8} render="onTypeRender">
        <Sheet w={104} h={104}>
          <Picture name="sp_icon" w={66} h={66} y={2} />
          <Tag name="red_point" text="新" tone="coral" w={38} x={32} y={38} />
        </Sheet>
      </ListView>
      <node x={-214}>
        <Picture src={scene.meadow} w={364} h={456} y={-8} />
        <Heading name="lbl_name" size={30} y={186} w={330} />
        <Picture name="nd_icon" w={330} h={300} y={16} />
        <node name="sp_icon" y={-70} scale={1.5}>
          <Skeleton loop />
        </node>
        <TextButton name="btn_dress" text="装扮" y={-180} />
      </node>
      <Well w={528} h={456} x={252} y={-8} />
      <ListView name="dressList" w={508} h={436} x={252} y={-8} columns={3} gap={8} render="onDressRender">
        <Sheet w={164} h={212}>
          <Heading name="name" size={21} y={82} w={148} />
          <Picture name="building_img" w={92} h={92} y={18} />
          <node name="nd_beautiful" x={-8} y={-38}>
            <Picture src={shared.items[10005]} w={24} h={24} x={-20} />
            <Figures name="label" size={18} align="left" x={-4} color={INK.good} />
          </node>
          <Picture name="nd_lock" src={ui.sign_lock} color={INK.faint} w={28} h={28} x={60} y={50} />
          <node name="nd_use" y={-80}>
            <Tag text="使用中" tone="jade" w={80} />
          </node>
          <node name="nd_time" y={52}>
            <Note name="label" w={148} />
          </node>
          <node name="nd_get" y={-80}>
            <Picture name="icon_gold" src={shared.items[10003]} w={30} h={30} x={-24} />
            <Figures name="label" size={22} align="left" x={-4} />
          </node>
          <node name="nd_desc" y={-76}>
            <Note name="label" w={148} />
          </node>
        </Sheet>
      </ListView>
      <node name="nd_beautiful" x={416} y={238}>
        <Note text="庄园美观值" size={20} bold align="right" x={-36} />
        <Picture src={shared.items[10005]} w={30} h={30} x={-14} />
        <Figures name="label" size={22} align="left" x={6} />
      </node>
    </DialogFrame>
  </node>
));
