#include "events/SpecialEventCupSO.h"

#include "events/cups/Cup3D.h"

Cup3D* SpecialEventCupSO::GetCupTemplateByCupType(SpecialEventCup cupType) const {
    for (Cup3D* cup : cupTemplates)
        if (cup && cup->cupType == cupType) return cup;
    return nullptr;
}
