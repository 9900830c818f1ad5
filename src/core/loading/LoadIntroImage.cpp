#include "core/loading/LoadIntroImage.h"

#include "core/storage/GameOption.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"

DESCRIBE(TitlePictures, English, Korean, Japanese, ChineseSimplified, ChineseTraditional, French, German,
         Russian, Thai)
DESCRIBE_COMPONENT(LoadIntroImage, Component, FIELDS(_LanguageTypeImage, LoginImageList, _TitleImage))

void LoadIntroImage::SettingIntroImageType(LoadIntroType _introType) {
    if (_introType == LoadIntroType::Login || _introType == LoadIntroType::Intro) SetActiveImage(true);
    SetTitleLanguageType();
}

void LoadIntroImage::SetActiveImage(bool IsOK) {
    for (const Ref<SceneObject>& image : LoginImageList)
        if (image) image->SetActive(IsOK);
}

void LoadIntroImage::SetTitleLanguageType() {
    if (!_TitleImage) return;
    const auto choose = [this](LanguageType language) {
        switch (language) {
            case LanguageType::Korean: return _LanguageTypeImage.Korean;
            case LanguageType::Japanese: return _LanguageTypeImage.Japanese;
            case LanguageType::ChineseSimplified: return _LanguageTypeImage.ChineseSimplified;
            case LanguageType::ChineseTraditional: return _LanguageTypeImage.ChineseTraditional;
            default: return _LanguageTypeImage.English;
        }
    };
    const Ref<Sprite> title = choose(DataStorage::GameOption::LanguageType());
    _TitleImage->SetSprite(title ? title : _LanguageTypeImage.English);
}
