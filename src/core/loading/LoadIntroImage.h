#pragma once

#include <vector>

#include "core/Game.h"
#include "core/loading/LoadPageType.h"
#include "engine/world/Component.h"
#include "engine/world/Type.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

// The title in each language; English stands in for a missing one.
struct TitlePictures {
    DESCRIBED_RECORD
    Ref<Sprite> English;
    Ref<Sprite> Korean;
    Ref<Sprite> Japanese;
    Ref<Sprite> ChineseSimplified;
    Ref<Sprite> ChineseTraditional;
    Ref<Sprite> French;
    Ref<Sprite> German;
    Ref<Sprite> Russian;
    Ref<Sprite> Thai;
};

// The title art behind the logo, the start and the login. UIMgr makes it and takes it away.
class LoadIntroImage : public Component {
    DESCRIBED_COMPONENT
public:
    void SettingIntroImageType(LoadIntroType _introType);
    void SetActiveImage(bool IsOK);
    void SetTitleLanguageType();

    TitlePictures _LanguageTypeImage;
    std::vector<Ref<SceneObject>> LoginImageList;
    Ref<Image> _TitleImage;
};
