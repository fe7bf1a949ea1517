// Lit things that come and go, such as targets, which no haze may hide. _Alpha says how much is seen of them.
#pragma queue Transparent
#pragma blend Alpha
#pragma fog Off
#define FADES
#include "Lit"
