#!/bin/sh
# Adds the game to the desktop's menu, with its icon. Run it again when the folder has moved.
set -e
here=$(cd "$(dirname "$0")" && pwd)
menu=${XDG_DATA_HOME:-$HOME/.local/share}/applications
mkdir -p "$menu"
cat >"$menu/cindertide.desktop" <<END
[Desktop Entry]
Type=Application
Name=Cindertide
Comment=Fly a ship against spirits in carved shells
Exec="$here/Cindertide"
Icon=$here/assets/art/ui/icons/app-icon.svg
Categories=Game;ArcadeGame;
END
echo "Cindertide is in the menu now."
