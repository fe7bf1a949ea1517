// Pictures that are seen from one side only.
#include "Sprite"
#pragma cull Back
