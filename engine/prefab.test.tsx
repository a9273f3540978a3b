import { beforeEach, expect, test } from 'vitest';
import {
  assets,
  below,
  bind,
  bindAll,
  bindOptional,
  Component,
  director,
  instantiate,
  JsonAsset,
  makeAhead,
  Node,
  prefab,
  SceneAsset,
} from './index.ts';
import type { Child, Route } from './index.ts';

class Caption extends Component {
  string = '';
  font: JsonAsset | null = null;
  mark: Node | null = null;
}

class Choice extends Component {}

class Dialog extends Component {
  titles: string[] = [];
  icons: JsonAsset[] = [];
  opened = 0;
  @bind(Node) btn_close!: Node;
  @bind(Caption) lbl_title!: Caption;
  @bind(Caption, 'foot/lbl_title') lbl_foot!: Caption;
  @bindOptional(Caption) lbl_hint?: Caption | null;
  @bindAll(Choice) tabs!: Choice[];
  @bindAll(Node, ['foot', 'btn_close']) edges!: Node[];
}

const Frame = ({ title, children }: { title: string; children?: Child }) => (
  <>
    <node name="nd_main" w={600} h={400}>
      <node name="lbl_title">
        <Caption string={title} />
      </node>
      <node name="btn_close" x={290} />
      {children}
    </node>
    {title === '' && <node name="never" />}
  </>
);

const icon: Route = { bundle: 'common', path: '/icon' };
const dialog = prefab(() => (
  <node name="Dialog" w={1280} h={720}>
    <Dialog titles={['gold', 'silver']} icons={[icon]} />
    <Frame title="每日签到">
      <node name="tabs">
        {[1, 2].map((tag) => (
          <node tag={tag}>
            <Choice />
          </node>
        ))}
      </node>
      <node name="foot">
        <node name="lbl_title">
          <Caption string="foot" font={icon} />
        </node>
      </node>
    </Frame>
  </node>
));

const picture = new JsonAsset('icon');
beforeEach(() => {
  assets.setUp({}, { common: async () => ({ default: { './icon.tsx': picture } }) });
});

const load = (route: Route): Promise<void> =>
  new Promise((resolve, reject) => assets.load(route, {}, null, (error) => (error ? reject(error) : resolve())));

test('makes trees with bound fields from a prefab', async () => {
  expect(dialog.routes()).toEqual([icon]);
  await load(icon);
  const [one, two] = [instantiate(dialog), instantiate(dialog)];
  const view = one.getComponent(Dialog)!;
  expect([one.name, one.width, one.parent, one.children.map(({ name }) => name)]).toEqual([
    'Dialog',
    1280,
    null,
    ['nd_main'],
  ]);
  expect([view.btn_close.x, view.lbl_title.string, view.lbl_foot.string, view.lbl_hint]).toEqual([
    290,
    '每日签到',
    'foot',
    null,
  ]);
  expect(view.tabs.map((tab) => tab.node.tag)).toEqual([1, 2]);
  expect(view.edges.map(({ name }) => name)).toEqual(['foot', 'btn_close']);
  expect([view.icons[0], view.lbl_foot.font]).toEqual([picture, picture]);

  view.titles.push('bronze');
  expect(two.getComponent(Dialog)!.titles).toEqual(['gold', 'silver']);
});

test('drops trees that an earlier screen made in advance and did not use', async () => {
  let made = 0;
  class Seat extends Component {
    number = ++made;
  }
  const seat = prefab(() => (
    <node name="seat">
      <Seat />
    </node>
  ));
  const next = (): number => instantiate(seat).getComponent(Seat)!.number;
  await makeAhead(seat, 2);
  expect([next(), made]).toEqual([2, 2]);
  await makeAhead(seat, 1);
  expect([next(), next()]).toEqual([3, 4]);
});

test('copies a live tree with its current values and inner references, without listeners', async () => {
  const one = instantiate(dialog);
  const view = one.getComponent(Dialog)!;
  view.lbl_title.string = 'changed';
  view.titles = ['bronze'];
  view.opened = 3;
  view.btn_close.name = 'renamed';
  view.btn_close.on('tap', () => expect.unreachable());
  view.tabs[1]!.node.destroy();

  const twin = instantiate(one).getComponent(Dialog)!;
  expect([twin.lbl_title.string, twin.titles, twin.opened]).toEqual(['changed', ['bronze'], 0]);
  expect(twin.node.find('nd_main/renamed')).toBe(twin.btn_close);
  expect(twin.btn_close).not.toBe(view.btn_close);
  twin.btn_close.emit('tap');
});

test('resolves references to nodes below in attributes', () => {
  const source = prefab(() => (
    <node>
      <Caption mark={below('mark')} />
      <node name="box">
        <node name="mark" />
      </node>
    </node>
  ));
  const one = instantiate(source);
  const twin = instantiate(one);
  expect(one.getComponent(Caption)!.mark).toBe(one.find('box/mark'));
  expect(twin.getComponent(Caption)!.mark).toBe(twin.find('box/mark'));
});

test('loads a scene from its bundle and keeps its pictures until the next one runs', async () => {
  const hall = new SceneAsset(
    prefab(() => (
      <node name="Canvas">
        <Caption font={icon} />
      </node>
    )),
  );
  const files = { './icon.tsx': picture, './scene/Hall.tsx': hall, './scene/Bare.tsx': new SceneAsset(dialog) };
  assets.setUp({}, { common: async () => ({ default: files }) });
  await expect(director.loadScene('Hall')).rejects.toThrow('no bundle has the scene Hall');
  await load(icon);
  const scene = await director.loadScene('Hall');
  expect([director.scene, scene.find('Canvas')!.getComponent(Caption)!.font]).toEqual([scene, picture]);
  assets.freeUnused();
  expect(picture.isValid).toBe(true);
  await director.loadScene('Bare');
  expect([scene.isValid, hall.isValid]).toEqual([false, false]);
});

test('lists all failed bindings of a tree in one error', () => {
  const poor = prefab(() => (
    <node name="Poor">
      <Dialog />
      <node name="btn_close" />
      <node name="btn_close" />
      <node name="lbl_title" />
      <node name="tabs">
        <node name="bare" />
      </node>
    </node>
  ));
  expect(() => instantiate(poor)).toThrow(
    [
      '"Poor" lacks what its classes bind:',
      'Dialog.btn_close: 2 nodes "btn_close" at the same depth',
      'Dialog.lbl_title: "lbl_title" has no Caption',
      'Dialog.lbl_foot: no node "foot/lbl_title"',
      'Dialog.tabs: "bare" has no Choice',
      'Dialog.edges: no node "foot"',
      'Dialog.edges: 2 nodes "btn_close" at the same depth',
    ].join('\n  '),
  );
});

test('checks the types of attributes and bound fields', () => {
  class Wrong extends Component {
    // @ts-expect-error a bound field has the class that it names
    @bind(Caption) btn!: Node;
  }
  const wrong = [
    // @ts-expect-error the text must be a text
    <Caption string={3} />,
    // @ts-expect-error nodes have no such attribute
    <node colour={3} />,
    // @ts-expect-error only what a class itself declares can be set
    <Caption node={new Node()} />,
    <Wrong />,
  ];
  expect(wrong.length).toBe(4);
});
