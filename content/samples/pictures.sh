#!/usr/bin/env bash
# Makes the pictures of all screens from their samples: pictures.sh FOLDER [SAMPLE…], run at the project's root.
set -uo pipefail
export LC_ALL=C.UTF-8
samples=$(cd "$(dirname "$0")" && pwd)
folder=${1:?the folder for the pictures}
shift
mkdir -p "$folder"
[ $# != 0 ] || set -- $(cd "$samples" && ls | grep "^[a-z].*txt$")
said=$(dotnet build src/Studio -c Release -v quiet --nologo) || { echo "$said" >&2; exit 1; }
dotnet run --project src/Studio -c Release --no-build -- check || exit 1
printf '%s\n' "${@%.txt}" | xargs -P 4 -I{} sh -c '
    dotnet run --project src/Studio -c Release --no-build -- picture MainScene "$1/$3.jpg" "$2/$3.txt" || { echo "$3: no picture" >&2; exit 1; }' _ "$folder" "$samples" {}
