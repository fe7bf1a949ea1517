// A figure's head, whose eyes can close.
#define EYELIDS
#include "figures/Figure"
