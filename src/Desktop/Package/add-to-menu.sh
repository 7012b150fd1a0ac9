#!/bin/sh
# Adds the game to the desktop's menu, with its icon. Run it again when the folder has moved.
set -e
here=$(cd "$(dirname "$0")" && pwd)
menu=${XDG_DATA_HOME:-$HOME/.local/share}/applications
mkdir -p "$menu"
# Entries of the menu have signs of their own: a backslash counts twice, and in a command "%" does too, while quotes, "$" and "`"
# want a backslash. A program whose path has such signs is not found by itself, but by env.
plain=$(printf %s "$here" | sed 's/\\/\\\\/g')
command=$(printf %s "$here/Cindertide" | sed 's/["`$\\]/\\&/g; s/\\/\\\\/g; s/%/%%/g')
cat >"$menu/cindertide.desktop" <<END
[Desktop Entry]
Type=Application
Name=Cindertide
Comment=Fly a ship against spirits in carved shells
Exec=env "$command"
Icon=$plain/assets/art/ui/icons/app-icon.svg
Categories=Game;ArcadeGame;
END
echo "Cindertide is in the menu now."
