#include "economy/balls/BallCustomizationModelSO.h"

#include "customization/figure/painting/IconStudio.h"
#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"

DESCRIBE(BallCustomizationModelSO) {
    FIELDS(material, mainTexture, normal, tint, specular, UIGroup, UiCustomRotation, equipIcon, EquipIconTint,
           EquipIconTintColor);
}

BallCustomizationModelSO::Picture BallCustomizationModelSO::EquipIcon() const {
    IconStudio* studio = equipIcon || !mainTexture ? nullptr : IconStudio::Get();
    return studio ? studio->IconOf(*this) : equipIcon;
}

void BallCustomizationModelSO::ApplyTo(engine::Material& ball) const {
    ball.Set("_MainTex", mainTexture);
    ball.Set("_BumpMap", normal ? normal : engine::Texture::White());
    ball.Set("_Color", tint);
    ball.Set("_SpecularColor", specular);
}
