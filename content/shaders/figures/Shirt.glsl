// A figure's shirt, with name and number on its back.
#define WRITING
#include "figures/Figure"
