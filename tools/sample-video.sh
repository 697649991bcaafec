#!/usr/bin/env bash
# Generates the short video that the local site plays for every episode, from the site's own images.
# Needs ffmpeg. The results are in git: only run this to change the video.
set -euo pipefail
cd "$(dirname "$0")/../site"

scenes=(tram roadDay trainNight crossingDay kitchen whale waveDay islesDay gates planetNight)
length=$((${#scenes[@]} * 10))
work=$(mktemp -d)
trap 'rm -r "$work"' EXIT

# The camera pans across each scene and stops at its subject. Moving by whole pixels keeps the files small.
inputs=() graph='' joined=''
for index in "${!scenes[@]}"; do
  inputs+=(-f image2 -loop 1 -framerate 24 -t 10 -i "pictures/banner${scenes[index]}.webp")
  graph+="[$index]scale=2304:720:flags=lanczos,crop=1280:720:'64+min(6*n,960)':0,format=yuv420p,setsar=1[v$index];"
  joined+="[v$index]"
done
ffmpeg -v error "${inputs[@]}" -filter_complex "$graph${joined}concat=n=${#scenes[@]}[film]" \
  -map '[film]' -c:v libx264 -preset ultrafast -qp 0 "$work/film.mkv"

# pluck BEAT PITCH STEP: a plucked string playing a scale of five equal steps per octave
pluck() { echo "exp(-5*mod(t,$1))*sin(2*PI*t*$2*pow(2,mod(floor(t/$1)*$3+floor(t/$1/8),5)/5))"; }
voice() { # NAME TUNE
  ffmpeg -v error -f lavfi -i "aevalsrc='$2':s=16000:d=$length" -af "afade=t=out:st=$((length - 3)):d=3" \
    -c:a aac -b:a 12k "$work/$1.m4a"
}
voice russian "0.35*$(pluck 0.5 330 3)+0.25*$(pluck 1 165 2)"
voice original "0.35*$(pluck 0.5 440 2)+0.25*$(pluck 2 110 4)"

picture() { # HEIGHT
  ffmpeg -v error -i "$work/film.mkv" -vf "scale=-2:$1:flags=bicubic" -c:v libx264 -preset veryslow \
    -tune animation -crf 37 -g 240 -force_key_frames 'expr:gte(t,n_forced*10)' "$work/$1.mp4"
}
for height in 720 480 360 240; do picture "$height" & done
wait

rm -rf media
mkdir media
for height in 720 360; do
  ffmpeg -v error -i "$work/$height.mp4" -i "$work/russian.m4a" -c copy -movflags +faststart "media/film-$height.mp4"
done
playlist() { # FILE NAME
  ffmpeg -v error -i "$work/$1" -c copy -hls_time 10 -hls_playlist_type vod \
    -hls_segment_type fmp4 -hls_flags single_file "media/$2.m3u8"
}
for height in 480 240; do playlist "$height.mp4" "film-$height"; done
for name in russian original; do playlist "$name.m4a" "film-$name"; done
cat >media/film.m3u8 <<'END'
#EXTM3U
#EXT-X-VERSION:7
#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="audio480",NAME="Голос прибоя",LANGUAGE="ru",DEFAULT=YES,AUTOSELECT=YES,URI="film-russian.m3u8"
#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="audio480",NAME="Оригинал",LANGUAGE="ja",DEFAULT=NO,AUTOSELECT=YES,URI="film-original.m3u8"
#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="audio240",NAME="Голос прибоя",LANGUAGE="ru",DEFAULT=YES,AUTOSELECT=YES,URI="film-russian.m3u8"
#EXT-X-MEDIA:TYPE=AUDIO,GROUP-ID="audio240",NAME="Оригинал",LANGUAGE="ja",DEFAULT=NO,AUTOSELECT=YES,URI="film-original.m3u8"
#EXT-X-STREAM-INF:BANDWIDTH=120000,RESOLUTION=854x480,CODECS="avc1.640028,mp4a.40.2",AUDIO="audio480"
film-480.m3u8
#EXT-X-STREAM-INF:BANDWIDTH=60000,RESOLUTION=426x240,CODECS="avc1.640016,mp4a.40.2",AUDIO="audio240"
film-240.m3u8
END
