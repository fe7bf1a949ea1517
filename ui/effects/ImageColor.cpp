#include "ui/effects/ImageColor.h"

#include "engine/scene/Type.h"
#include "engine/ui/Graphic.h"

DESCRIBE(ImageColor) {
    FIELDS(ImgColor);
}

void ImageColor::OnStart() {
    image_ = Get<engine::Graphic>();
}

void ImageColor::OnFrame() {
    if (image_) image_->SetColor(ImgColor);
}
