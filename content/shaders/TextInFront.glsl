// Letters in the world that nothing hides.
#include "Text"
#pragma depth Off
