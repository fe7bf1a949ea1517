#include "career/map/Career3DComingSoon.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"

DESCRIBE(Career3DComingSoon) {
    FIELDS(tfComingSoon);
}

void Career3DComingSoon::SetText(const std::string& text) {
    tfComingSoon->SetText(text);
}
