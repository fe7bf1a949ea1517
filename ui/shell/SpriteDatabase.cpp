#include "ui/shell/SpriteDatabase.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"

std::shared_ptr<const engine::Sprite> SpriteDatabase::GetResource(std::string_view name) {
    if (engine::Sprite::Exists(name)) return engine::Sprite::Find(name);
    engine::Log::Error(engine::Str("Database resource not found ---> ", name));
    return nullptr;
}
