#include "ui/text/RtlTextEx.h"

#include "app/LocalizationManager.h"
#include "engine/scene/Type.h"
#include "ui/text/LanguageFontHandler.h"

using engine::TextAlignment;
using engine::TextStyle;

DESCRIBE(RtlTextEx, engine::Text) {
    FIELDS(hasOutline);
    METHODS(SyncLanguageLayout);
}

static constexpr float kUsualOutline = 0.42f;

bool RtlTextEx::IsCurrentLanguageRtl() {
    const LocalizationManager* texts = LocalizationManager::Instance();
    return texts && texts->CurrentLangID_TwoChars() == "fa";
}

void RtlTextEx::OnCreate() {
    hasOutline = hasOutline || OutlineWidth() > 0;
    CaptureLtrAlignment();
    if (!rtlAlignmentConfigured_) rtlAlignment_ = MirrorHorizontalAlignment(ltrAlignment_);
    LanguageFontHandler::AddWhereNeeded(Owner());
}

void RtlTextEx::OnEnable() {
    SyncLanguageLayout();
}

void RtlTextEx::CaptureLtrAlignment() {
    if (ltrAlignmentCaptured_) return;
    ltrAlignmentCaptured_ = true;
    ltrAlignment_ = Get<&TextStyle::alignment>();
}

void RtlTextEx::ConfigureRtlAlignment(TextAlignment alignment) {
    rtlAlignment_ = alignment;
    rtlAlignmentConfigured_ = true;
    SyncLanguageLayout();
}

void RtlTextEx::ApplyLanguageAlignment() {
    CaptureLtrAlignment();
    TextAlignment rtl = rtlAlignmentConfigured_ ? rtlAlignment_ : MirrorHorizontalAlignment(ltrAlignment_);
    Set<&TextStyle::alignment>(IsCurrentLanguageRtl() ? rtl : ltrAlignment_);
}

void RtlTextEx::SyncLanguageLayout() {
    Set<&TextStyle::rightToLeft>(IsCurrentLanguageRtl());
    Set<&TextStyle::persianDigits>(IsCurrentLanguageRtl());
    ApplyLanguageAlignment();
}

void RtlTextEx::SetHasOutline(bool outline) {
    if (outline == hasOutline) return;
    SetOutlineEnabled(outline);
    hasOutline = outline;
    SyncOutlineFont();
}

void RtlTextEx::SyncOutlineFont() {
    if (auto* fonts = Owner().Get<LanguageFontHandler>()) fonts->ApplyFont();
}

void RtlTextEx::SetOutlineColor(const engine::Color& color) {
    SetHasOutline(true);
    Text::SetOutlineColor(color);
}

void RtlTextEx::SetOutlineEnabled(bool enabled) {
    hasOutline = hasOutline || enabled;
    if (defaultOutlineWidth_ < 0) defaultOutlineWidth_ = OutlineWidth() > 0 ? OutlineWidth() : kUsualOutline;
    SetOutlineWidth(enabled ? defaultOutlineWidth_ : 0);
}
