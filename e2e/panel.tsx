// A scene with the login background, rocking dolls, and a panel with a list and a text field.

import {
  Component,
  director,
  EditBox,
  instantiate,
  loadFonts,
  Node,
  offerFonts,
  openPage,
  assets,
  prefab,
  Scene,
  tween,
  bind,
  Label,
  type Prefab,
  type Route,
  display,
} from '#engine';
import { listBundles } from '#client/bundles.ts';
import { R } from '#client/core/common/reference/R.ts';
import { List } from '#client/framework/list/List.ts';
import { initView } from '#client/framework/view/View.ts';
import { DialogFrame, ListView, Picture, Reading, RewardCell, Row, TextButton, Well } from '#client/kit/index.ts';
import fonts from '#generated/fonts.json';

const NAMES = ['豆豆小能手', '村口王大爷', '一手好牌', '田里的稻草人', '春天的风', 'Lucky Bean'];

/** Covers the window. */
class Backdrop extends Component {
  override onLoad(): void {
    display.on('fit', this.cover, this);
    this.cover();
  }

  override onDestroy(): void {
    display.off('fit', this.cover, this);
  }

  private cover(): void {
    const { width, height } = display.winSize;
    this.node.scale = Math.max(width / 1334, height / 750);
  }
}

/** Rocks its node around its feet. */
class Rocking extends Component {
  delay = 0;

  override start(): void {
    tween(this.node)
      .delay(this.delay)
      .chain(
        tween(this.node)
          .to(0.9, { angle: 3 }, { easing: 'sineInOut' })
          .to(0.9, { angle: -3 }, { easing: 'sineInOut' })
          .repeatForever(),
      )
      .start();
  }
}

class Panel extends Component {
  @bind(List) list!: List;
  @bind(Label) lbl_typed!: Label;
  @bind(EditBox) edit!: EditBox;

  override onLoad(): void {
    this.list.numItems = 40;
    this.edit.node.on('text-changed', () => (this.lbl_typed.string = `你好，${this.edit.string}！`));
  }

  fill(row: Node, index: number): void {
    row.find('name')!.label!.string = `${index + 1}. ${NAMES[index % NAMES.length]}`;
    row.find('beans')!.label!.string = ((index * 7919) % 100000).toLocaleString('en');
  }
}

const Doll = ({ who, x, delay }: { who: 'landlord' | 'farmer' | 'farmgirl'; x: number; delay: number }) => (
  <node x={x} y={-190} anchorY={0.02}>
    <Picture src={R.common.doll[`${who}_happy`]} anchorY={0.02} />
    <Rocking delay={delay} />
  </node>
);

const panel = prefab(() => (
  <node name="Canvas">
    <Picture name="backdrop" src={R.RLogin.texture.bg_login}>
      <Backdrop />
    </Picture>
    <Picture src={R.RLogin.texture.logo} y={230} />
    <Doll who="farmer" x={-560} delay={0} />
    <Doll who="farmgirl" x={560} delay={0.4} />
    <node name="panel">
      <Panel />
      <DialogFrame title="村民名册" size="m">
        <Well w={430} h={370} x={-150} y={-10} />
        <ListView name="list" w={410} h={350} x={-150} y={-10} render="fill">
          <Row w={400}>
            <Reading name="name" x={-180} align="left" w={230} h={30} />
            <Reading name="beans" x={180} align="right" bold />
          </Row>
        </ListView>
        <node x={220} y={110} w={240} h={54}>
          <Picture src={R.common.ui.well} w={240} h={54} />
          <node name="edit" w={210} h={54}>
            <EditBox placeholder="点这里输入名字" maxLength={8} />
          </node>
        </node>
        <Reading name="lbl_typed" text="请输入名字" x={220} y={50} w={250} h={40} />
        <RewardCell x={220} y={-50} />
        <TextButton name="btn_sure" text="确定" x={220} y={-170} />
      </DialogFrame>
    </node>
  </node>
));

const open = (name: string) =>
  new Promise((done, fail) => assets.loadBundle(name, {}, (error, bundle) => (error ? fail(error) : done(bundle))));

const load = ({ bundle, path, type }: Route) =>
  new Promise((done, fail) =>
    assets.load({ bundle, path, type }, {}, null, (error, asset) => (error ? fail(error) : done(asset))),
  );

async function show(): Promise<void> {
  listBundles();
  await Promise.all([loadFonts(fonts.first, fonts.later), openPage()]);
  void offerFonts(fonts);
  display.setDesignSize(1334, 750);
  initView().dynamicView();
  await Promise.all(['common', 'RLogin'].map(open));
  await Promise.all(panel.routes().map(load));
  const scene = new Scene('panel');
  scene.addChild(instantiate(panel as Prefab));
  director.run(scene);
  // Used by the test.
  Object.assign(globalThis, { director, Panel });
  document.title = 'ready';
}

void show();
