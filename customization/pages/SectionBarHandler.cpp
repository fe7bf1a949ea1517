#include "customization/pages/SectionBarHandler.h"

#include "customization/pages/SectionBarItem.h"
#include "engine/scene/Type.h"

DESCRIBE(SectionBarHandler) {
    METHODS(Initialize, SetSelectedByIndex);
}

void SectionBarHandler::Initialize() {
    sectionList_.clear();
    for (SectionBarItem* tab : Owner().GetAllBelow<SectionBarItem>()) {
        tab->Setup(itemsCount());
        sectionList_.emplace_back(tab);
    }
}

SectionBarItem* SectionBarHandler::GetSectionItemByName(std::string_view name) const {
    for (SectionBarItem* tab : sectionList_)
        if (tab->Owner().Name() == name) return tab;
    return nullptr;
}

SectionBarItem* SectionBarHandler::GetSectionItemByIndex(int index) const {
    return index >= 0 && index < itemsCount() ? sectionList_[static_cast<size_t>(index)].Get() : nullptr;
}

void SectionBarHandler::Select(SectionBarItem* chosen) {
    currentSelectedItem = chosen;
    for (SectionBarItem* tab : sectionList_)
        if (tab == chosen || tab->isSelected()) tab->SetSelected(tab == chosen);
}

void SectionBarHandler::SetEnabledByName(std::string_view name, bool enabled) const {
    if (SectionBarItem* tab = GetSectionItemByName(name)) tab->SetTabEnabled(enabled);
}

void SectionBarHandler::SetEnabledByIndex(int index, bool enabled) const {
    if (SectionBarItem* tab = GetSectionItemByIndex(index)) tab->SetTabEnabled(enabled);
}
