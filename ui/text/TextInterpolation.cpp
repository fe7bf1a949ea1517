#include "ui/text/TextInterpolation.h"

#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Type.h"
#include "engine/text/Unicode.h"
#include "engine/ui/TextMesh.h"
#include "ui/text/RtlTextEx.h"

using namespace engine;

DESCRIBE(TextInterpolation) {
    FIELDS(textUi, textMesh, chars, AnimEvent);
    METHODS(AnimateTo);
}

static constexpr const char* RtlChars = "ابتثجحخدذرزسشصضطظعغفقکگلمنوهی";

void TextInterpolation::OnStart() {
    if (!textUi) textUi = Get<RtlTextEx>();
    if (!textMesh) textMesh = Get<TextMesh>();
}

void TextInterpolation::AnimateTo(const std::string& endText, float letterInterpTime, bool force, Callback callback) {
    if (force) {
        animation_.Stop();
        textPool_.clear();
    }
    textPool_.push_back({endText, letterInterpTime});
    if (!animation_.IsRunning()) animation_ = StartRoutine(AnimateText(std::move(callback)));
}

Routine TextInterpolation::AnimateText(Callback callback) {
    AnimEvent.Invoke(AnimState::Start);
    while (!textPool_.empty()) {
        Wanted next = textPool_.front();
        textPool_.erase(textPool_.begin());
        co_await Animate(next);
        bool isLast = textPool_.empty();
        if (isLast) animation_ = {};  // a listener of the end may start another
        AnimEvent.Invoke(isLast ? AnimState::End : AnimState::Next);
    }
    if (callback) callback();
}

Routine TextInterpolation::Animate(Wanted wanted) {
    std::u32string text = Shown(), end = ToUtf32(wanted.text), letters = ToUtf32(GetAnimationChars(wanted.text));
    for (int i = 0, alignment = Alignment(); text.size() < end.size(); ++i) {
        bool inFront = alignment == 2 || (alignment == 1 && i % 2 == 0);
        text.insert(inFront ? text.begin() : text.end(), U' ');
    }
    for (size_t i = 0; i < text.size(); ++i) {
        for (float left = wanted.letterSeconds; left > 0;) {
            text[i] = letters[Random::Shared().Range(0, static_cast<int>(letters.size()))];
            Show(text);
            co_await NextFrame();
            left -= TimeManager::deltaTime();
        }
        text[i] = i < end.size() ? end[i] : U' ';
    }
    Show(text);
}

std::string TextInterpolation::GetAnimationChars(const std::string& endText) const {
    if (textUi && RtlTextEx::IsCurrentLanguageRtl()) return RtlChars;
    std::u32string letters;
    for (char32_t letter : ToUtf32(endText))
        if (IsLetter(letter) && letters.find(letter) == std::u32string::npos) letters += letter;
    return letters.empty() ? chars : ToUtf8(letters);
}

std::u32string TextInterpolation::Shown() const {
    return ToUtf32(textUi ? textUi->GetText() : textMesh->GetText());
}
void TextInterpolation::Show(const std::u32string& text) const {
    if (textUi)
        textUi->SetText(ToUtf8(text));
    else
        textMesh->SetText(ToUtf8(text));
}

int TextInterpolation::Alignment() const {
    TextAlignment alignment = textUi ? textUi->Get<&TextStyle::alignment>() : textMesh->Get<&TextStyle::alignment>();
    int mode = HorizontalMode(alignment);
    return mode == HorizontalMode(TextAlignment::Left) ? 0 : mode == HorizontalMode(TextAlignment::Right) ? 2 : 1;
}
