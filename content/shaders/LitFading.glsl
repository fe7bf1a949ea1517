// Lit things that fade in and out, such as targets, which no haze may hide. _Alpha is their opacity.
#pragma queue Transparent
#pragma blend Alpha
#pragma fog Off
#define FADES
#include "Lit"
