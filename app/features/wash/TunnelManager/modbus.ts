// The requests and answers of Modbus TCP, as bytes.

export const READ_COILS = 1;
export const READ_DISCRETE_INPUTS = 2;
export const READ_HOLDING_REGISTERS = 3;
export const READ_INPUT_REGISTERS = 4;
export const WRITE_SINGLE_COIL = 5;
export const WRITE_SINGLE_REGISTER = 6;
export const WRITE_MULTIPLE_COILS = 15;
export const WRITE_MULTIPLE_REGISTERS = 16;

/** Which device behind the address is meant. */
const UNIT = 1;
const HEADER_SIZE = 7;
/**
 * Data begins after the seven header bytes and the function code.
 */
const DATA_AT = 8;
/**
 * A refusal repeats the function code with this bit set: 8F is function 15 refused, and the first
 * data byte then tells why.
 */
const FAILED = 0x80;
/** How many bytes of values one write can carry. */
const MOST_BYTES = 255;

const failures: Record<number, string> = {
  1: 'Illegal Function',
  2: 'Illegal Data Address',
  3: 'Illegal Data Value',
  4: 'Server Device Failure',
  5: 'Acknowledge',
  6: 'Server Device Busy',
  8: 'Memory Parity Error',
  10: 'Gateway Path Unavailable',
  11: 'Gateway Target Device Failed to Respond',
};

export interface ModbusResponse {
  transactionId: number;
  protocolId: number;
  length: number;
  unitId: number;
  functionCode: number;
  data: Uint8Array;
}

/**
 * High byte first, and only the lower 16 bits survive: -2 becomes FF FE, which `wordAt` reads back
 * as 65,534.
 */
const word = (value: number) => [(value >> 8) & 0xff, value & 0xff];
const wordAt = (bytes: Uint8Array, at: number) => (bytes[at] << 8) | bytes[at + 1];

/**
 * Puts the byte count in front. It has to fit into one byte, because `Uint8Array.from` in
 * `frameOf` would silently turn 256 into 0. So 127 registers (254 bytes) pass and 128 throw.
 */
function counted(values: number[]) {
  if (values.length > MOST_BYTES) throw new Error('One request cannot carry so many values');
  return [values.length, ...values];
}

/** Eight to a byte, the first in its lowest bit. */
function pack(coils: readonly boolean[]) {
  // Rounded up, so ten coils take two bytes; the bits left over stay 0.
  const bytes = new Array<number>(Math.ceil(coils.length / 8)).fill(0);
  // Channel 9 lands in byte 9 >> 3 = 1, at bit 9 & 7 = 1. `readBits` uses the same arithmetic and
  // has to change with it.
  for (const [at, isOn] of coils.entries()) if (isOn) bytes[at >> 3] |= 1 << (at & 7);
  return bytes;
}

export const readRequest = (code: number, address: number, quantity: number) => [
  code,
  ...word(address),
  ...word(quantity),
];
/**
 * A single coil is switched by a whole word, FF 00 for on and 00 00 for off, not by a packed bit
 * as in `coilsRequest`.
 */
export const coilRequest = (address: number, isOn: boolean) => [
  WRITE_SINGLE_COIL,
  ...word(address),
  ...word(isOn ? 0xff00 : 0),
];
export const registerRequest = (address: number, value: number) => [
  WRITE_SINGLE_REGISTER,
  ...word(address),
  ...word(value),
];
/**
 * The quantity counts coils while the byte in front of the values counts bytes: ten coils give 00
 * 0A and then 02.
 */
export const coilsRequest = (address: number, coils: readonly boolean[]) => [
  WRITE_MULTIPLE_COILS,
  ...word(address),
  ...word(coils.length),
  ...counted(pack(coils)),
];
/**
 * Here the quantity counts registers, and the byte count is twice that.
 */
export const registersRequest = (address: number, values: readonly number[]) => [
  WRITE_MULTIPLE_REGISTERS,
  ...word(address),
  ...word(values.length),
  ...counted(values.flatMap(word)),
];

/**
 * The length covers what follows it, which is the unit byte and the request, hence `size + 1`. The
 * zero word is the protocol id that `parseResponse` insists on.
 */
const buildMBAPHeader = (transactionId: number, size: number) => [
  ...word(transactionId),
  ...word(0),
  ...word(size + 1),
  UNIT,
];

export const frameOf = (transactionId: number, request: readonly number[]) =>
  Uint8Array.from([...buildMBAPHeader(transactionId, request.length), ...request]);

/** Whether an answer has arrived to its end. */
export const isComplete = (bytes: Uint8Array) => bytes.length >= HEADER_SIZE && bytes.length >= 6 + wordAt(bytes, 4);

/**
 * Wants a frame that `isComplete` has accepted, since the length is only passed on here. The ids
 * are compared before the failure bit, so a refusal is reported only for the request it answers.
 */
export function parseResponse(bytes: Uint8Array, expectedId: number): ModbusResponse {
  // At least one byte has to follow the function code, as `data[0]` is read below.
  if (bytes.length <= DATA_AT) throw new Error('Response too short');
  const [transactionId, protocolId, length] = [0, 2, 4].map(at => wordAt(bytes, at));
  const [unitId, functionCode] = [bytes[6], bytes[7]];
  if (transactionId !== expectedId)
    throw new Error(`Transaction ID mismatch: expected ${expectedId}, got ${transactionId}`);
  if (protocolId !== 0) throw new Error(`Invalid protocol ID: ${protocolId}`);
  if (unitId !== UNIT) throw new Error(`Unit ID mismatch: expected ${UNIT}, got ${unitId}`);
  // In the answer to a read, this starts with a byte count, which `readBits` and `readWords` step
  // over.
  const data = bytes.slice(DATA_AT);
  if (functionCode & FAILED) throw new Error(`Modbus exception (${data[0]}): ${nameFailure(data[0])}`);
  return { transactionId, protocolId, length, unitId, functionCode, data };
}

const nameFailure = (code: number) => failures[code] ?? `Unknown exception: ${code}`;

/** As many as were asked for; what is missing in the answer is off. */
export const readBits = ({ data }: ModbusResponse, quantity: number) =>
  Array.from({ length: quantity }, (_, at) => !!((data[1 + (at >> 3)] ?? 0) & (1 << (at & 7))));

/** Those that have arrived. */
export const readWords = ({ data }: ModbusResponse, quantity: number) =>
  Array.from({ length: Math.min(quantity, (data.length - 1) >> 1) }, (_, at) => wordAt(data, 1 + 2 * at));
