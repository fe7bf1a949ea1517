#include "ui/PictureList.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"

DESCRIBE(PictureList) {
    FIELDS(folder, cell);
}

void PictureList::OnCreate() {
    for (const std::string& name : engine::Sprite::NamesIn(folder)) {
        engine::SceneObject* copy = engine::World::Clone(*cell, &Owner());
        copy->FindChild("Picture")->Get<engine::UIImage>()->SetSprite(engine::Sprite::Find(name));
        copy->FindChild("Name")->Get<engine::Text>()->SetText(name.substr(folder.size() + 1));
        copy->SetActive(true);
    }
}
