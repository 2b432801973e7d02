// Google, Facebook and Apple send people back to this page. The application waits for what stands in its address.
new BroadcastChannel('tandrel.signed-in').postMessage(location.hash.slice(1));
history.replaceState(null, '', location.pathname);
window.close();
