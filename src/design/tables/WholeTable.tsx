import type { CSSProperties, ReactNode } from 'react'
import styles from './HXTable.module.css'
import { type Columns, RowCells } from './HXTableCells'

/** What a table is drawn from, with all of its rows or some. */
export interface TableParts<Row> {
  /** Of the `<table>`. */
  look: { 'aria-label': string; className: string; style: CSSProperties }
  /** The row of titles, if there are any. */
  header: ReactNode
  columns: Columns<Row>
  rows: readonly Row[]
  rowKey: (row: Row) => string | number
}

/** Draws every row. */
export const WholeTable = <Row,>({ look, header, columns, rows, rowKey }: TableParts<Row>) => (
  <table {...look}>
    <thead className={styles.head}>{header}</thead>
    <tbody>
      {rows.map((row, index) => (
        <tr key={rowKey(row)} className={index % 2 ? styles.shaded : undefined}>
          <RowCells columns={columns} row={row} index={index} />
        </tr>
      ))}
    </tbody>
  </table>
)
