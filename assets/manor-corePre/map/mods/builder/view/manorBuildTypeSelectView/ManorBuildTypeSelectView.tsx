import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, DialogFrame, EDGE, Picture, PictureButton, RedDot } from '#client/kit/index.ts';
import { ManorBuildTypeSelectView } from '#client/src/manor/core/map/mods/builder/view/ManorBuildTypeSelectView.ts';

const { scene, buildIcon } = R['manor-res'];

const KINDS = [
  [1, '房屋', 'coral'],
  [2, '耕种', 'leaf'],
  [4, '装饰物', 'plum'],
  [5, '社区\n建筑', 'sky'],
  [3, '工厂', 'amber'],
  [6, '特殊', 'jade'],
] as const;

export default prefab(() => (
  <node name="ManorBuildTypeSelectView" w={1334} h={750}>
    <ManorBuildTypeSelectView />
    <DialogFrame title="建造" h={540}>
      <node name="nd_types">
        {KINDS.map(([type, name, tone], index) => (
          <PictureButton
            name={String(type)}
            face={scene[`tile_${tone}`]}
            x={((index % 3) - 1) * 332}
            y={97 - Math.floor(index / 3) * 220}
            w={300}
            h={196}
          >
            <Picture src={buildIcon.typeIcon[type]} w={172} h={172} x={-50} y={8} />
            <ButtonText text={name} size={31} x={90} y={4} edge={EDGE[tone]} />
            <RedDot name="redPoint" x={142} y={88} active={false} />
          </PictureButton>
        ))}
      </node>
    </DialogFrame>
  </node>
));
