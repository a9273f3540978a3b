import { type Element, Widget } from '#engine';
import { TextButton } from '#client/kit/index.ts';
import type { Children, Place } from '#client/kit/place.ts';
import { Layer } from './layer.tsx';

/** A row of buttons above the own hand. */
const Group = ({ children, ...place }: Place & { children?: Children }): Element => (
  <node {...place} w={700} h={88}>
    <Widget bottom={294} centerX={0} />
    {children}
  </node>
);

/**
 * What the player can do, one group at a time. The table of four lowers every group but the last; the box that waits for
 * the next hand joins behind them.
 */
export const Actions = (): Element => (
  <Layer name="layer_operateBtn">
    <Group name="nd_snatch" active={false}>
      <TextButton name="NoSnatch" tone="wood" text="不叫" w={166} x={-160} />
      <node name="clock" />
      <TextButton name="Call" text="叫地主" w={186} x={160} />
      <TextButton name="Snatch" text="抢地主" w={186} x={160} />
    </Group>
    <Group name="nd_double" active={false}>
      <TextButton name="nodouble_node" tone="wood" text="不加倍" w={176} x={-250} />
      <node name="clock" x={-106} />
      <TextButton name="normaldouble_node" tone="sky" text="加倍" w={166} x={36} />
      <TextButton name="superdouble_node" text="超级加倍" w={206} x={240} />
    </Group>
    <Group name="nd_selfBtn">
      <node name="comp_canoutArea" w={700} h={88} active={false}>
        <TextButton name="btn_pass" tone="wood" text="不出" w={166} x={-215} />
        <TextButton name="btn_openDeal" tone="jade" text="明牌" w={166} x={-215} />
        <TextButton name="btn_prompt" tone="sky" text="提示" w={166} x={64} />
        <TextButton name="btn_out" text="出牌" w={186} x={243} />
      </node>
      <node name="comp_cannotoutArea" w={700} h={88} active={false}>
        <TextButton name="canNotOut" tone="wood" text="要不起" w={186} x={64} />
      </node>
    </Group>
    <Group name="nd_openDeal" active={false}>
      <TextButton name="btn_openDeal" tone="jade" text="明牌" w={186} />
    </Group>
  </Layer>
);
