#pragma once

#include <string>

#include "assets/bundles/AssetBundleType.h"
#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
}

class GrayUI;

// An image that gets its sprite from the icon bundles, by path. It hides itself while it has none.
class UIAssetIcon : public Component {
    DESCRIBED_COMPONENT
public:
    // Which bundle the paths belong to; Mail, CommonFirst and Guild have none.
    DESCRIBED_NESTED_ENUM(IconType, int32_t, Unknown = 0, Actor, Skill, Item, Shop, SpecialDungeon, Mail,
                          Rune, Condition, Star, Tutorial, Etc, CommonFirst, Guild)

    IconType iconType{};
    std::string fixedIconName;  // always shows this one and ignores what it is asked for

    Ref<Image> imageTarget();
    void LoadImage(const std::string& path, bool activated = true);  // one that is not activated is grey
    bool IsLoadImage(const std::string& path);                       // the same; whether there was a sprite
    void LoadActorIcon(int32_t _actor_id, bool _is_gray);
    void LoadSkillIcon(int32_t _skill_id, bool _is_gray);
    void UnloadImage();
    void Unload();  // leaves the image as it is, but empty
    bool IsUnLoad();

    void SetVisible(bool on);
    void SetGrayUI(bool on);
    AssetBundleType GetCurAssetType() const;  // Unknown when there is none
    static IconType GetBundleToIconType(AssetBundleType type);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { UnloadImage(); }

private:
    void LoadImageImpl(const std::string& path, bool activated);
    bool ShowSprite(const std::string& path, bool activated, bool graysEmpty);

    Ref<Image> _imageTarget;
    std::string _curIconPath;
    Ref<GrayUI> _grayUI;
};
