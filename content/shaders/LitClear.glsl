// Lit things that no haze may hide, such as the pieces of targets. They come after the mist.
#pragma queue 2950
#pragma fog Off
#include "Lit"
