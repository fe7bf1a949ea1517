// Lit things that come and go, such as targets. _Alpha says how much is seen of them.
#pragma queue Transparent
#pragma blend Alpha
#define FADES
#include "Lit"
