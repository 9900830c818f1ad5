#pragma once

#include <string>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

class ActorClassUI;
class ActorData;
class LocalizeString;

// The tab of one talent style: its emblem, its name, and its level or a lock.
class HeroInfoWindow_Tab : public Component {
    DESCRIBED_COMPONENT
public:
    // tab_type: with the emblem for tabs, instead of the badge.
    void InitTabInfo(GDE_ActorClassType actortype, GDE_SkillTalentType talenttype, const std::string& nameKey,
                     bool tab_type, int32_t level);
    void UpdateTabInfo(bool isActive, bool isUnLock);
    void _UpdateImage(bool isActive);
    void Show(const ActorData& hero, GDE_SkillTalentType style, bool tab_type, bool isActive);  // all of it

    // The same for the style that the hero follows, in the head of a window.
    static void ShowActiveStyle(const ActorData& hero, const Ref<ActorClassUI>& emblem,
                                const Ref<LocalizeString>& name, const Ref<Text>& level);

private:
    GDE_ActorClassType _actortype{};
    GDE_SkillTalentType _talenttype{};
    bool _tab_icon_type = false;

    Ref<ActorClassUI> _icon;
    Ref<LocalizeString> talentTypeText;
    Ref<Text> levelTxt;
    Ref<SceneObject> _active, _islock;
    Ref<Image> selectImage, frameImage, levelBgImage, nameFrameImage;
    Ref<Sprite> activeSprite, activeFrameSprite, activeLevelSprite, activeNameSprite;
    Ref<Sprite> deactiveSprite, deactiveFrameSprite, deactiveLevelSprite, deactiveNameSprite;
};

// The pictures behind the talent trees, one for each kind of style.
class UITalnetTypeSprite : public Component {
    DESCRIBED_COMPONENT
public:
    // Basic has none.
    Ref<Sprite> GetStyle_Material(GDE_ActorClassType classType, GDE_SkillTalentType style) const;

    Ref<Sprite> styleBreaker, styleDefender, styleAttacker, styleController, styleBuster;
};
