/*
 * Makes a fresh RSA key pair, wraps its public half in a certificate signed by its own private
 * half, and packs certificate and key into a file locked with the given password. Nothing is kept
 * between calls, so two calls for the same name give different files.
 */
import { generateKeyPairSync, randomBytes } from 'node:crypto';
import forge from 'node-forge';

const YEARS = 5;

/**
 * A certificate as the practice office gives it to its shops: a PKCS #12 file, signed by nobody but itself. Spanish ones
 * also say the taxpayer's number.
 */
export const practiceCertificate = (name: string, password: string, taxId = ''): Buffer =>
  certificateOf({ commonName: name, ...(taxId && { serialNumber: `VATES-${taxId}` }) }, password);

/** For whoever has these names. */
export function certificateOf(names: Record<string, string>, password: string): Buffer {
  const keys = generateKeyPairSync('rsa', {
    modulusLength: 2048,
    publicKeyEncoding: { type: 'spki', format: 'pem' },
    privateKeyEncoding: { type: 'pkcs1', format: 'pem' },
  });
  const key = forge.pki.privateKeyFromPem(keys.privateKey);
  const certificate = forge.pki.createCertificate();
  certificate.publicKey = forge.pki.publicKeyFromPem(keys.publicKey);
  certificate.serialNumber = `01${randomBytes(8).toString('hex')}`;
  const now = new Date();
  certificate.validity.notBefore = new Date(now.getFullYear() - 1, now.getMonth(), now.getDate());
  certificate.validity.notAfter = new Date(now.getFullYear() + YEARS, now.getMonth(), now.getDate());
  // Forge reads a string type from this field although its typings ask for a class; UTF-8 lets
  // names carry letters such as ñ.
  const valueTagClass = forge.asn1.Type.UTF8 as unknown as forge.asn1.Class;
  const subject = Object.entries(names).map(([name, value]) => ({
    type: forge.pki.oids[name] ?? name,
    value,
    valueTagClass,
  }));
  certificate.setSubject(subject);
  // Issuer and subject are the same, which makes the certificate self-signed.
  certificate.setIssuer(subject);
  certificate.sign(key, forge.md.sha256.create());
  const file = forge.pkcs12.toPkcs12Asn1(key, [certificate], password, { algorithm: '3des' });
  // Forge gives a string with one character per byte; decoding it as UTF-8 would spoil bytes above
  // 127.
  return Buffer.from(forge.asn1.toDer(file).getBytes(), 'binary');
}
