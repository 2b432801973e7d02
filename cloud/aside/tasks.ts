import { readFeed } from '../families/connectedCalendars/feed';
import { readPaper } from './readPaper';
import { drawDots } from './receiptDots';
import { drawThumbnail } from './thumbnail';

/** What is read aside: by each name a function whose answer can be copied to another thread. */
export const tasks = { drawDots, drawThumbnail, readFeed, readPaper };
