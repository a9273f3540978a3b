/*
 * Builds a table of two columns with a head row and one body row.
 */
import { type Element, Layout, prefab } from '#engine';
import { INK, Reading, Row as Band } from '#client/kit/index.ts';

/**
 * The columns are centred at -140 and 140, the middles of the two halves of 560. The head differs
 * only in bold type and colour.
 */
const Row = ({ isHead = false }: { isHead?: boolean }): Element => (
  <node w={560} h={40}>
    <Band name="tablebg" w={560} h={40} />
    {['lbl_1', 'lbl_2'].map((name, column) => (
      <Reading name={name} x={280 * column - 140} size={20} bold={isHead} color={isHead ? INK.gold : INK.main} />
    ))}
  </node>
);

export default prefab(() => (
  <node name="table" w={680}>
    <Layout type="vertical" resize="container" padding={{ top: 4, bottom: 8 }} />
    <Row isHead />
    <Row />
  </node>
));
