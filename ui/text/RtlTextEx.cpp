#include "ui/text/RtlTextEx.h"

#include "app/LocalizationManager.h"
#include "engine/scene/Type.h"
#include "ui/text/LanguageFontHandler.h"

using engine::TextAlignment;
using engine::TextStyle;

DESCRIBE(RtlTextEx, engine::Text) {
    FIELDS(hasOutline, ltrAlignment, ltrAlignmentCaptured, rtlAlignment, rtlAlignmentConfigured);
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
    if (!rtlAlignmentConfigured) rtlAlignment = MirrorHorizontalAlignment(ltrAlignment);
    LanguageFontHandler::AddWhereNeeded(Owner());
}

void RtlTextEx::OnEnable() {
    SyncLanguageLayout();
}

void RtlTextEx::CaptureLtrAlignment() {
    if (ltrAlignmentCaptured) return;
    ltrAlignmentCaptured = true;
    ltrAlignment = Get<&TextStyle::alignment>();
}

void RtlTextEx::ConfigureRtlAlignment(TextAlignment alignment) {
    rtlAlignment = alignment;
    rtlAlignmentConfigured = true;
    SyncLanguageLayout();
}

void RtlTextEx::ApplyLanguageAlignment() {
    CaptureLtrAlignment();
    TextAlignment rtl = rtlAlignmentConfigured ? rtlAlignment : MirrorHorizontalAlignment(ltrAlignment);
    Set<&TextStyle::alignment>(IsCurrentLanguageRtl() ? rtl : ltrAlignment);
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
