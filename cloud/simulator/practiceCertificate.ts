import { generateKeyPairSync, randomBytes } from 'node:crypto';
import forge from 'node-forge';

const YEARS = 5;

/** A certificate as the practice office gives it to its shops: a PKCS #12 file, signed by nobody but itself. */
export function practiceCertificate(name: string, password: string, years = YEARS): Buffer {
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
  certificate.validity.notAfter = new Date(now.getFullYear() + years, now.getMonth(), now.getDate());
  const subject = [{ name: 'commonName', value: name }];
  certificate.setSubject(subject);
  certificate.setIssuer(subject);
  certificate.sign(key, forge.md.sha256.create());
  const file = forge.pkcs12.toPkcs12Asn1(key, [certificate], password, { algorithm: '3des' });
  return Buffer.from(forge.asn1.toDer(file).getBytes(), 'binary');
}
