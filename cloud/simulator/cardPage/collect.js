// On the card page: checks what is typed, sends it to the processor, and tells the application what came of it.

const [form] = document.forms;
const bank = document.querySelector('.bank');
const device = window.ReactNativeWebView;
/**
 * A web view needs no origin. In a browser the origin of the embedding page is taken from the
 * referrer, and without one tell stays silent.
 */
const host = device || !document.referrer ? null : new URL(document.referrer).origin;

/** Only the application that shows the page hears of it. */
const tell = message => {
  const text = JSON.stringify(message);
  if (device) device.postMessage(text);
  else if (host && window.parent !== window) window.parent.postMessage(text, host);
};

const digits = text => text.replace(/\D/g, '');

/**
 * The Luhn check: from the right, each second digit is doubled, less 9 if above 9, and the sum
 * must divide by 10. 4242 4242 4242 4242 gives eight times 8 plus eight times 2, which is 80. At
 * least 13 digits are needed.
 */
const isCard = number => {
  const sum = [...number].reverse().reduce((total, digit, at) => {
    const value = Number(digit) * (at % 2 ? 2 : 1);
    return total + (value > 9 ? value - 9 : value);
  }, 0);
  return number.length > 12 && sum % 10 === 0;
};
/**
 * Date counts months from 0, so the typed month names the first day of the next one: 1240 gives 1
 * January 2041, and the card is good to the end of December 2040.
 */
const isToCome = expiry => {
  const [month, year] = [Number(expiry.slice(0, 2)), 2000 + Number(expiry.slice(2))];
  return expiry.length === 4 && month > 0 && month < 13 && new Date(year, month) > new Date();
};

const checks = {
  number: text => isCard(digits(text)),
  expiry: text => isToCome(digits(text)),
  code: text => /^\d{3,4}$/.test(text),
  zip: text => text.trim().length > 2,
};
/**
 * The lookahead adds a separator only when another digit follows: '4242' stays, '42424' becomes
 * '4242 4', and '124' becomes '12/4'. So a separator at the end never gets in the way of deleting.
 */
const written = {
  number: text => digits(text).replace(/(\d{4})(?=\d)/g, '$1 '),
  expiry: text =>
    digits(text)
      .slice(0, 4)
      .replace(/^(\d\d)(?=\d)/, '$1/'),
  code: digits,
  zip: text => text,
};

const fields = [...form.elements];
const isRight = ({ name, value }) => checks[name](value);

const mark = (field, isWrong) => {
  field.parentElement.classList.toggle('is-wrong', isWrong);
  field.setAttribute('aria-invalid', isWrong);
  field.nextElementSibling.hidden = !isWrong;
};

const fail = errorMessage => tell({ type: 'RESULT', status: 'failed', errorMessage });

const submit = async () => {
  const wrong = fields.find(field => !isRight(field));
  // All fields are marked, but the first wrong one gets the focus and gives the message. Nothing
  // is sent then.
  for (const field of fields) mark(field, !isRight(field));
  if (wrong) {
    wrong.focus();
    return fail(wrong.nextElementSibling.textContent);
  }
  const token = new URLSearchParams(location.search).get('token');
  const typed = Object.fromEntries(fields.map(({ name, value }) => [name, value]));
  try {
    const response = await fetch('/embed/collect', {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ token, ...typed }),
    });
    // A reply that is not JSON throws here and is reported like a lost connection.
    const answer = await response.json();
    if (response.ok) return tell({ type: 'RESULT', status: 'success', payload: answer });
    if (response.status === 401) return tell({ type: 'TOKEN_ERROR' });
    // A reference such as 'card/number' names the field in its second part. Without a matching
    // field, the message of the reply is told instead.
    const field = form.elements[answer.reference?.split('/')[1]];
    if (field) mark(field, true);
    return fail(field?.nextElementSibling.textContent ?? answer.message);
  } catch {
    return fail(document.body.dataset.offline);
  }
};

const show = mode => {
  form.hidden = mode === 'bank';
  bank.hidden = mode !== 'bank';
};

/**
 * VALID is told on a change alone, so the application has to start from not valid.
 */
let isValid = false;
form.addEventListener('input', ({ target }) => {
  target.value = written[target.name](target.value);
  // Typing can clear an error but not raise one; that waits until the field is left with something
  // in it.
  if (isRight(target)) mark(target, false);
  const isNow = fields.every(isRight);
  if (isNow !== isValid) tell({ type: 'VALID', valid: (isValid = isNow) });
});
form.addEventListener('focusout', ({ target }) => target.value && mark(target, !isRight(target)));
form.addEventListener('submit', event => event.preventDefault());

window.addEventListener('message', ({ data, origin, source }) => {
  if (!device && (origin !== host || source !== window.parent)) return;
  const { type, mode } = JSON.parse(data);
  if (type === 'SUBMIT') submit();
  if (type === 'COLLECT_MODE') show(mode);
});

// The observer also fires when it starts, which reports the first height.
new ResizeObserver(() =>
  tell({ type: 'HEIGHT', height: Math.ceil(document.body.getBoundingClientRect().height) }),
).observe(document.body);

show(new URLSearchParams(location.search).get('mode'));
// Comes last, when the listener for messages is in place, so an application that answers READY at
// once is heard.
tell(document.body.dataset.open === 'true' ? { type: 'READY' } : { type: 'TOKEN_ERROR' });
