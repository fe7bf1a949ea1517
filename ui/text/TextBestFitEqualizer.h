#pragma once
// Gives texts that shrink to fit one common size, the smallest that any of them needs.
#include <vector>

#include "engine/scene/Component.h"

class RtlTextEx;

class TextBestFitEqualizer : public engine::Component {
public:
    std::vector<engine::Ref<RtlTextEx>> allTexts;
    int bestFitMaxSize = 40;

    void RequestEqualize() { shouldEqualize_ = true; }  // at the end of the frame, once all texts are set
    void RequestReset();                                // at once: each text may grow to bestFitMaxSize again

    static int GetAutoSizedFontSize(RtlTextEx& text);
    bool CheckAllSameSize() const;
    void Equalize();
    void Reset();

    void OnLateFrame() override;

private:
    bool shouldEqualize_ = false;
};
