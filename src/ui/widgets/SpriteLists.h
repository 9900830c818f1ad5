#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"
#include "meta/mail/NoticeType.h"

namespace engine {
class Sprite;
}

// Pictures and colours that a scene keeps ready for its code. What a list does not have is empty.

class SpriteList : public Component {
    DESCRIBED_COMPONENT
public:
    int32_t count() const { return static_cast<int32_t>(spriteList.size()); }
    Ref<Sprite> GetSprite(int32_t _index) const;
    Ref<Sprite> GetSprite(const std::string& _path) const;  // the first whose name holds the text

    std::vector<Ref<Sprite>> spriteList;
};

class NoticeSpriteList : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Sprite> GetSprite(NoticeType type) const;

    Ref<Sprite> missionClear;
    Ref<Sprite> guideClear;
    Ref<Sprite> personalStory;
    Ref<Sprite> unlockDailyDungeon;
    Ref<Sprite> completeCraft;
    Ref<Sprite> enchantSkillRune;
    Ref<Sprite> canLearnSkill;
    Ref<Sprite> haveMail;
    Ref<Sprite> canEquipItem;
    Ref<Sprite> canEquipRuneitem;
    Ref<Sprite> exploreComplete;
};

class RewardSpriteIconList : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Sprite> GetSprite(GDE_RewardType type) const;

    Ref<Sprite> actor;
    Ref<Sprite> item;
    Ref<Sprite> gold;
    Ref<Sprite> gem;
    Ref<Sprite> friendshipPoint;
    Ref<Sprite> teamExp;
};

class RomeNumberSpriteList : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Sprite> GetSprite(int32_t number) const;  // I to V

    Ref<Sprite> number_1;
    Ref<Sprite> number_2;
    Ref<Sprite> number_3;
    Ref<Sprite> number_4;
    Ref<Sprite> number_5;
};

class ColorList : public Component {
    DESCRIBED_COMPONENT
public:
    int32_t count() const { return static_cast<int32_t>(guildColor.size()); }
    Color GetColor(int32_t index) const;  // white for one that it does not have

    std::vector<Color> guildColor;
};

// Tints the graphic on its object.
class TintColorUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetTintColor(const Color& color, int32_t index);  // by a colour of the list

    std::vector<Color> TintColor;
};
