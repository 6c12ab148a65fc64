// Which of the system's keyrings encrypts what is kept on this computer.
import { app } from 'electron';

/**
 * On a Linux desktop that Electron doesn't know it would use a key of its own, which protects
 * nothing, though a keyring runs. All but KDE's speak one protocol. Has to be called before the
 * platform is ready.
 */
export function chooseKeyring(): void {
  if (process.platform !== 'linux' || app.commandLine.hasSwitch('password-store')) return;
  const desktops = process.env['XDG_CURRENT_DESKTOP']?.split(':') ?? [];
  if (!desktops.includes('KDE')) app.commandLine.appendSwitch('password-store', 'gnome-libsecret');
}
