# What Mirevo needs of a Debian system: a library or program, and the packages that bring it. ./run installs them, and the
# application names those that are missing.

# The window.
need libEGL.so.1 libegl1 libegl-mesa0
need libGL.so.1 libgl1 libgl1-mesa-dri
need libX11.so.6 libx11-6
need libXext.so.6 libxext6
need libXcursor.so.1 libxcursor1
need libXi.so.6 libxi6
need libXrandr.so.2 libxrandr2
need libXss.so.1 libxss1
need libxkbcommon.so.0 libxkbcommon0
# Speaking and listening without an account.
need libpulse.so.0 libpulse0
need libgomp.so.1 libgomp1
need flite flite
need espeak-ng espeak-ng
need praat praat
need libpocketsphinx.so.3 libpocketsphinx3 pocketsphinx-en-us
