import { AppConfig } from '@/config/config';
import { firstRow } from '@/platform/http/rest-client';
import { asTime, fromRows, fromWire, readText, ReplyTable, Row, rowOf } from '@/util/wire';

/** One step of an order's delivery. */
export interface PurchaseOrderTrackingEntry {
  comment: string | null;
  /** The shop's is a time in milliseconds, the postal service's a text of its own. */
  trackingDate: number | string | null;
  trackingStatus: string | null;
  trackingStatusDescription?: string | null;
  deliveryDate?: number | null;
  /** Who has received a postal shipment. */
  responsible?: string | null;
}

const reply: ReplyTable<PurchaseOrderTrackingEntry> = {
  comment: 'comentario',
  trackingDate: asTime('fecha'),
  trackingStatus: 'estado',
  trackingStatusDescription: 'etiqueta',
  deliveryDate: asTime('fechaentrega'),
};

const { order } = AppConfig;
const STATUS_TEXTS = new Map<string | null, string>([
  [order.RECEIVED_STATUS, order.RECEIVED_STATUS_DESCRIPTION],
  [order.PROCESSING_STATUS, order.PROCESSING_STATUS_DESCRIPTION],
  [order.READY_STATUS, order.READY_STATUS_DESCRIPTION],
  [order.PACKAGE_STATUS, order.PACKAGE_STATUS_DESCRIPTION],
  [order.ONRUTE_STATUS, order.ONRUTE_STATUS_DESCRIPTION],
  [order.DELIVERED, order.DELIVERED_DESCRIPTION],
]);

export function readTrackingEntry(row: unknown): PurchaseOrderTrackingEntry {
  const entry = fromWire(row, reply);
  const { trackingStatus: status, trackingStatusDescription: text } = entry;
  return { ...entry, trackingStatusDescription: text || (STATUS_TEXTS.get(status) ?? status) };
}

/** Reads the postal service's rows, which come as JSON text inside the response. Invalid JSON gives an empty list. */
export function readPostalEntries(response: unknown): PurchaseOrderTrackingEntry[] {
  try {
    return fromRows(JSON.parse(readText(rowOf(firstRow(response))['listadoField']) ?? ''), readPostalEntry);
  } catch {
    return [];
  }
}

function readPostalEntry(row: Row): PurchaseOrderTrackingEntry {
  return {
    comment: [row['UNIDAD'], row['EVENTO']].map(readText).filter(Boolean).join('. '),
    trackingDate: readText(row['FECHA_HORA']),
    trackingStatus: readText(row['ESTADO']),
    responsible: readText(row['RECIBIDO_POR']),
  };
}
