#include "progression/minigames/LuckyShotData.h"

#include "engine/base/Text.h"

std::string LuckyShotData::ToString() const {
    std::string wall;
    for (int player : wallConfiguration) wall += engine::Str(player, ",");
    return engine::Str(id, "=> ", engine::NameOf(windDirection), ":", windPower, " At position (", targetPosX, ",",
                       targetPosY, "), Displacemente ", engine::NameOf(distance), " ", engine::NameOf(position),
                       "Wall configuration: ", wall, " speed: ", wallSpeed, "Min Client version: ", clientMinVersion,
                       " N radiuses: ", radiuses.size());
}
