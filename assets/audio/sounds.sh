#!/bin/sh
# Draws the sounds of calls anew. Needs ffmpeg.
set -e
cd "$(dirname "$0")"

# Four soft notes that rise and rest, in a loop of three seconds.
note() { printf '0.3*between(t,%s,%s)*sin(2*PI*%s*t)*exp(-4*(t-%s))' "$1" "$2" "$3" "$1"; }
ring="$(note 0 3 659.26)+$(note 0.22 3 783.99)+$(note 0.44 3 987.77)+$(note 0.9 3 783.99)"
ffmpeg -y -v error -f lavfi -i "aevalsrc='$ring':s=32000:d=3" -c:a libmp3lame -b:a 32k -ac 1 call-ringtone.mp3

# Two short notes that fall.
hangup="$(note 0 0.2 523.25)+$(note 0.2 0.5 392)"
ffmpeg -y -v error -f lavfi -i "aevalsrc='$hangup':s=8000:d=0.5" -c:a pcm_s16le -ac 1 call-hangup.wav
