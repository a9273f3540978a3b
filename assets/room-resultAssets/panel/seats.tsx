import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Note, Picture, Reading } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

const { mark } = R['room-coreAssets'].texture;
const { result } = R['room-resultAssets'].texture;

/** X of the columns. */
const X = { name: -215, base: -23, multiple: 89, coin: 218, tag: 323, hat: -324 } as const;
const W = 714;
const TOP = 99;

const Line = ({ index }: { index: number }): Element => {
  const size = index === 0 ? 28 : 25;
  return (
    <node name={`line${index}`} active={false} y={TOP - index * 79} w={W} h={70}>
      <Reading name="name" size={size - 2} bold x={X.name} w={180} h={40} />
      <Figures name="basescore" size={size} x={X.base} w={110} />
      <Figures name="multiple" size={size} x={X.multiple} w={110} />
      <Figures name="coin" size={size + 2} x={X.coin} w={150} />
      <Picture name="person_tag" src={mark.tag_bankrupt} w={58} h={27} x={X.tag} />
    </node>
  );
};

const Captions = (): Element => (
  <node active={false} y={TOP + 60}>
    {(['name', 'base', 'multiple', 'coin'] as const).map((column, i) => (
      <Note text={['昵称', '底分', '倍数', '游戏豆'][i]!} size={19} color={INK.faint} x={X[column]} />
    ))}
  </node>
);

/** The landlord's hat beside a line. */
export const Hat = (place: Place): Element => (
  <Picture
    name="landlord"
    src={mark.record_role_0}
    w={52}
    h={29}
    active={false}
    {...place}
    x={X.hat + (place.x ?? 0)}
  />
);

/** The results of all seats. The player's own line is highlighted. */
export const Seats = ({ count, children, ...place }: Place & { count: number; children?: Element }): Element => (
  <node name="info_node" active={false} {...place}>
    <Picture src={result.own_row_win} w={W} h={66} y={TOP} active={false} />
    <Captions />
    {Array.from({ length: count }, (_, index) => (
      <Line index={index} />
    ))}
    {children}
  </node>
);
