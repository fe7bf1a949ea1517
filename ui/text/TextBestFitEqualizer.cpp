#include "ui/text/TextBestFitEqualizer.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Type.h"
#include "ui/text/RtlTextEx.h"

using engine::TextStyle;

DESCRIBE(TextBestFitEqualizer) {
    FIELDS(allTexts, bestFitMaxSize);
    METHODS(RequestEqualize, RequestReset);
}

int TextBestFitEqualizer::GetAutoSizedFontSize(RtlTextEx& text) {
    return engine::RoundToInt(text.GetLayout().size);
}

void TextBestFitEqualizer::OnLateFrame() {
    if (std::exchange(shouldEqualize_, false)) Equalize();
}

void TextBestFitEqualizer::RequestReset() {
    shouldEqualize_ = false;
    Reset();
}

void TextBestFitEqualizer::Reset() {
    for (const auto& text : allTexts)
        if (text->Get<&TextStyle::autoSize>()) text->Set<&TextStyle::largestSize>(static_cast<float>(bestFitMaxSize));
}

bool TextBestFitEqualizer::CheckAllSameSize() const {
    return std::all_of(allTexts.begin(), allTexts.end(), [&](const auto& text) {
        return GetAutoSizedFontSize(*text) == GetAutoSizedFontSize(*allTexts.front());
    });
}

void TextBestFitEqualizer::Equalize() {
    if (CheckAllSameSize()) return;
    int smallest = bestFitMaxSize;
    for (const auto& text : allTexts)
        if (text->Get<&TextStyle::autoSize>()) smallest = std::min(smallest, GetAutoSizedFontSize(*text));
    float most = static_cast<float>(smallest);
    for (const auto& text : allTexts)
        if (text->Get<&TextStyle::largestSize>() > most + 1) text->Set<&TextStyle::largestSize>(most);
}
