/*
 * Builds a picture preview over a veil; raw size mode lets the sprite follow its picture's own
 * dimensions.
 */
import { prefab, Sprite } from '#engine';
import { Veil } from '#client/kit/index.ts';
import { ImagePreview } from '#client/src/common/visual/ImagePreview.ts';

export default prefab(() => (
  <node name="ImagePreview">
    <ImagePreview />
    <Veil />
    <node name="nd_main">
      <node name="sp_image">
        <Sprite sizeMode="raw" />
      </node>
    </node>
  </node>
));
