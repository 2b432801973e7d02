/*
 * Words for signing in, creating an account, joining a second way of signing in to an existing
 * account and asking for a new password. They are plain data: whoever shows them picks the entry
 * and the language. Most stand alone, but login_terms, login_link_message and login_recovery_sent
 * hold names between percent signs that have to be replaced first. Those names are spelled alike
 * in the four languages and must stay so, because a translated or missing name would leave a gap
 * in that language alone. The login_error_ entries say what went wrong and, in most cases, what to
 * try next.
 */
import type { Texts } from './Texts';

/**
 * The word pairs complete login_link_message: v1 fits %loginv1% and v2 fits %loginv2%. With the
 * signin pair it reads "To sign in this way too, sign in once as usual; from then on you are set";
 * with the signup pair, "To sign up" and "you are signed up". A new pair must fit the grammar of
 * all four sentences. The minimum of 8 characters is written out in both login_password_hint and
 * login_error_password_length, so a new minimum means editing both. login_recovery_sent says "if",
 * so it does not reveal whether the address has an account.
 */
export const login = {
  login_title: { es: 'Inicia sesión', en: 'Sign in', zh: '登录', ca: 'Inicia sessió' },
  login_subtitle: {
    es: 'Entra en tu negocio.',
    en: 'Open your business.',
    zh: '进入您的店铺。',
    ca: 'Entra al teu negoci.',
  },
  login_signup_title: { es: 'Crea tu cuenta', en: 'Create your account', zh: '创建账户', ca: 'Crea el teu compte' },
  login_signup_subtitle: {
    es: 'Solo hacen falta un correo y una contraseña.',
    en: 'All it takes is an e-mail and a password.',
    zh: '只需要邮箱和密码。',
    ca: 'Només calen un correu i una contrasenya.',
  },
  login_email: { es: 'Correo electrónico', en: 'E-mail', zh: '邮箱', ca: 'Correu electrònic' },
  login_password: { es: 'Contraseña', en: 'Password', zh: '密码', ca: 'Contrasenya' },
  login_password_show: {
    es: 'Mostrar la contraseña',
    en: 'Show the password',
    zh: '显示密码',
    ca: 'Mostra la contrasenya',
  },
  login_password_hide: {
    es: 'Ocultar la contraseña',
    en: 'Hide the password',
    zh: '隐藏密码',
    ca: 'Amaga la contrasenya',
  },
  login_password_hint: {
    es: 'Al menos 8 caracteres. Cuanto más larga, mejor.',
    en: 'At least 8 characters. Longer is better.',
    zh: '至少 8 个字符，越长越好。',
    ca: 'Almenys 8 caràcters. Com més llarga, millor.',
  },
  login_action: { es: 'Entrar', en: 'Sign in', zh: '登录', ca: 'Entra' },
  login_signup_action: { es: 'Crear cuenta', en: 'Create account', zh: '创建账户', ca: 'Crea el compte' },
  login_forgotten: {
    es: '¿Has olvidado la contraseña?',
    en: 'Forgot your password?',
    zh: '忘记密码？',
    ca: 'Has oblidat la contrasenya?',
  },
  login_or: { es: 'o', en: 'or', zh: '或', ca: 'o' },
  login_no_account: {
    es: '¿Aún no tienes cuenta?',
    en: 'New to Tandrel?',
    zh: '还没有账户？',
    ca: 'Encara no tens compte?',
  },
  login_access_code: { es: 'Entrar con un código', en: 'Sign in with a code', zh: '扫码登录', ca: 'Entra amb un codi' },
  login_facebook: {
    es: 'Continuar con Facebook',
    en: 'Continue with Facebook',
    zh: '使用 Facebook 继续',
    ca: 'Continua amb Facebook',
  },
  login_google: {
    es: 'Continuar con Google',
    en: 'Continue with Google',
    zh: '使用 Google 继续',
    ca: 'Continua amb Google',
  },
  login_apple: {
    es: 'Continuar con Apple',
    en: 'Continue with Apple',
    zh: '使用 Apple 继续',
    ca: 'Continua amb Apple',
  },
  login_terms: {
    es: 'Al crear la cuenta aceptas las %terms% y la %privacy%.',
    en: 'By creating an account you agree to the %terms% and the %privacy%.',
    zh: '创建账户即表示您同意%terms%和%privacy%。',
    ca: 'En crear el compte acceptes les %terms% i la %privacy%.',
  },

  // What went wrong, and what to do about it
  login_error_email: {
    es: 'Revisa el correo. Tiene que ser como nombre@tienda.com.',
    en: 'Check the e-mail. It should look like name@shop.com.',
    zh: '请检查邮箱，格式如 name@shop.com。',
    ca: 'Revisa el correu. Ha de ser com nom@botiga.com.',
  },
  login_error_password_length: {
    es: 'La contraseña debe tener al menos 8 caracteres.',
    en: 'The password needs at least 8 characters.',
    zh: '密码至少需要 8 个字符。',
    ca: 'La contrasenya ha de tenir almenys 8 caràcters.',
  },
  login_error_password_weak: {
    es: 'Esta contraseña es fácil de adivinar. Hazla más larga o añade números y símbolos.',
    en: 'This password is easy to guess. Make it longer, or add numbers and symbols.',
    zh: '此密码容易被猜到。请加长，或加入数字和符号。',
    ca: "Aquesta contrasenya és fàcil d'endevinar. Fes-la més llarga o afegeix-hi números i símbols.",
  },
  login_error_credentials: {
    es: 'El correo o la contraseña no son correctos.',
    en: 'The e-mail or the password is wrong.',
    zh: '邮箱或密码不正确。',
    ca: 'El correu o la contrasenya no són correctes.',
  },
  login_error_account_exists: {
    es: 'Este correo ya tiene una cuenta, con otra contraseña. Inicia sesión con ella.',
    en: 'There is already an account for this e-mail, with a different password. Sign in with that one.',
    zh: '此邮箱已有账户，但密码不同。请用原密码登录。',
    ca: 'Aquest correu ja té un compte, amb una altra contrasenya. Inicia sessió amb aquella.',
  },
  login_error_disabled: {
    es: 'Esta cuenta está bloqueada. Escríbenos para recuperarla.',
    en: 'This account is blocked. Write to us to get it back.',
    zh: '此账户已被停用，请联系我们恢复。',
    ca: 'Aquest compte està bloquejat. Escriu-nos per recuperar-lo.',
  },
  login_error_many_tries: {
    es: 'Demasiados intentos seguidos. Espera un minuto y vuelve a probar.',
    en: 'Too many attempts. Wait a minute, then try again.',
    zh: '尝试次数过多，请稍等一分钟再试。',
    ca: 'Massa intents seguits. Espera un minut i torna-ho a provar.',
  },
  login_error_offline: {
    es: 'No tienes conexión. Conéctate a internet e inténtalo de nuevo.',
    en: 'You are offline. Connect to the internet and try again.',
    zh: '没有网络连接。请连接网络后重试。',
    ca: "No tens connexió. Connecta't a internet i torna-ho a provar.",
  },
  login_error_provider: {
    es: 'No se ha podido entrar así. Prueba otra vez, o de otra manera.',
    en: 'That way did not work. Try again, or sign in another way.',
    zh: '此方式未能登录。请重试，或换一种方式。',
    ca: "No s'ha pogut entrar així. Torna-ho a provar, o d'una altra manera.",
  },
  login_error_link: {
    es: 'Esa cuenta es de otro correo. Entra con la que usas siempre.',
    en: 'That account has another e-mail. Use the one that you always sign in with.',
    zh: '该账户属于另一个邮箱。请使用您平时登录的账户。',
    ca: "Aquest compte és d'un altre correu. Entra amb el que fas servir sempre.",
  },
  // Adding a way to sign in to an account that has another one
  login_link_message: {
    es: 'Este correo ya tiene una cuenta. Para %loginv1% también así, entra una vez como siempre y quedará %loginv2%.',
    en: 'This e-mail has an account already. To %loginv1% this way too, sign in once as usual; from then on you are %loginv2%.',
    zh: '此邮箱已有账户。若要以此方式%loginv1%，请先按原方式登录一次，之后即可%loginv2%。',
    ca: 'Aquest correu ja té un compte. Per %loginv1% també així, entra un cop com sempre i quedarà %loginv2%.',
  },
  login_word_signin_v1: { es: 'entrar', en: 'sign in', zh: '登录', ca: 'entrar' },
  login_word_signin_v2: { es: 'listo', en: 'set', zh: '使用', ca: 'a punt' },
  login_word_signup_v1: { es: 'registrarte', en: 'sign up', zh: '注册', ca: 'registrar-te' },
  login_word_signup_v2: { es: 'registrado', en: 'signed up', zh: '使用', ca: 'registrat' },
  login_link_title: {
    es: '¿Cómo sueles entrar?',
    en: 'How do you usually sign in?',
    zh: '您通常如何登录？',
    ca: 'Com sols entrar?',
  },

  // A new password
  login_recovery_title: { es: 'Contraseña nueva', en: 'New password', zh: '重设密码', ca: 'Contrasenya nova' },
  login_recovery_text: {
    es: 'Escribe tu correo y te enviaremos los pasos para elegir otra contraseña.',
    en: 'Enter your e-mail and we will send you the steps to a new password.',
    zh: '请输入邮箱，我们会发送重设密码的步骤。',
    ca: "Escriu el teu correu i t'enviarem els passos per triar una altra contrasenya.",
  },
  login_recovery_action: { es: 'Enviar', en: 'Send', zh: '发送', ca: 'Envia' },
  login_recovery_failed: {
    es: 'No se ha podido enviar el mensaje. Prueba más tarde, o pide ayuda a quien lleva tu negocio.',
    en: 'The message could not be sent. Try again later, or ask whoever runs your business for help.',
    zh: '邮件未能发送。请稍后重试，或向店铺负责人求助。',
    ca: "No s'ha pogut enviar el missatge. Prova-ho més tard, o demana ajuda a qui porta el teu negoci.",
  },
  login_recovery_sent: {
    es: 'Si %email% tiene una cuenta, el mensaje ya está en camino. Mira también en el correo no deseado.',
    en: 'If %email% has an account, the message is on its way. Check your spam folder too.',
    zh: '如果 %email% 有账户，邮件已发出。请同时查看垃圾邮件。',
    ca: 'Si %email% té un compte, el missatge ja és de camí. Mira també al correu brossa.',
  },
} satisfies Texts;
