// Cups, coins and medals, which mirror the sky.
#define MIRRORS
#include "Lit"
