import { DeveloperConstants } from '@/foundation/DeveloperConstants';
import { ApiCore } from './core/ApiCore';
import { buildException } from './core/failures';

const asAddress = (content: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });

/** Files that are not for everybody, such as the receipts that customers send. */
export class FilesApi extends ApiCore {
  /** Its content as an address that pictures can show. Only our own server learns who asks. */
  async readFile(address: string): Promise<string> {
    if (!address.startsWith(`${DeveloperConstants.HOST_DOMAIN}/`)) return address;
    try {
      const headers = { Authorization: `Bearer ${await this.getSessionToken()}` };
      const { data } = await this.http.get<Blob>(address, { headers, responseType: 'blob' });
      return await asAddress(data);
    } catch (failure) {
      throw buildException(failure);
    }
  }
}
