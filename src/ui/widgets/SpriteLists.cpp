/*
 * Looks up pictures and colours, filled in by the scene, by index, name or enum value. The
 * components share no state, and a look-up changes nothing. An unknown key gives an empty
 * reference, or white for a colour, so callers need not check the key but must expect an empty
 * picture. Only the tint acts on something, the graphic on its own object.
 */
#include "ui/widgets/SpriteLists.h"

#include "engine/space/Sprite.h"
#include "engine/ui/Graphic.h"

DESCRIBE_COMPONENT(SpriteList, Component, FIELDS(spriteList))
DESCRIBE_COMPONENT(NoticeSpriteList, Component,
                   FIELDS(missionClear, guideClear, personalStory, unlockDailyDungeon, completeCraft,
                          enchantSkillRune, canLearnSkill, haveMail, canEquipItem, canEquipRuneitem,
                          exploreComplete))
DESCRIBE_COMPONENT(RewardSpriteIconList, Component, FIELDS(actor, item, gold, gem, friendshipPoint, teamExp))
DESCRIBE_COMPONENT(RomeNumberSpriteList, Component, FIELDS(number_1, number_2, number_3, number_4, number_5))
DESCRIBE_COMPONENT(ColorList, Component, FIELDS(guildColor))
DESCRIBE_COMPONENT(TintColorUI, Component, FIELDS(TintColor))

Ref<Sprite> SpriteList::GetSprite(int32_t _index) const {
    // The range is checked before the cast, since a negative index would turn into a huge size_t.
    return _index < 0 || _index >= count() ? nullptr : spriteList[static_cast<size_t>(_index)];
}

Ref<Sprite> SpriteList::GetSprite(const std::string& _path) const {
    // Every name contains the empty text, so the search would return the first sprite.
    if (_path.empty()) return nullptr;
    // The order of the list decides: "icon_1" also matches "icon_10" if that stands earlier.
    for (const Ref<Sprite>& sprite : spriteList)
        if (sprite && sprite->name.find(_path) != std::string::npos) return sprite;
    return nullptr;
}

Ref<Sprite> NoticeSpriteList::GetSprite(NoticeType type) const {
    // Several types share a picture, such as missions, achievements and weekly missions. A new
    // type stays without one until it gets a case here.
    switch (type) {
        case NoticeType::MissionClear:
        case NoticeType::AchieveClear:
        case NoticeType::WeeklyMissionClear: return missionClear;
        case NoticeType::GuideClear: return guideClear;
        case NoticeType::UnlockPersonalStory:
        case NoticeType::PersonalMissionClear: return personalStory;
        case NoticeType::UnlockDailyDungeon: return unlockDailyDungeon;
        case NoticeType::CompleteCraft: return completeCraft;
        case NoticeType::EnchantSkillRune: return enchantSkillRune;
        case NoticeType::CanLearnSkill: return canLearnSkill;
        case NoticeType::HaveMail: return haveMail;
        case NoticeType::CanEquipItem: return canEquipItem;
        case NoticeType::CanEquipRune: return canEquipRuneitem;
        case NoticeType::ExploreComplete: return exploreComplete;
        default: return nullptr;
    }
}

Ref<Sprite> RewardSpriteIconList::GetSprite(GDE_RewardType type) const {
    switch (type) {
        case GDE_RewardType::Gold: return gold;
        case GDE_RewardType::FreeGem: return gem;
        case GDE_RewardType::ItemEquip: return item;
        case GDE_RewardType::TeamExp: return teamExp;
        case GDE_RewardType::Actor: return actor;
        default: return nullptr;
    }
}

Ref<Sprite> RomeNumberSpriteList::GetSprite(int32_t number) const {
    // The order has to follow the numerals, because number 4 is read at position 3.
    const Ref<Sprite> sprites[] = {number_1, number_2, number_3, number_4, number_5};
    return number < 1 || number > 5 ? nullptr : sprites[number - 1];
}

Color ColorList::GetColor(int32_t index) const {
    return index < 0 || index >= count() ? Color::white : guildColor[static_cast<size_t>(index)];
}

void TintColorUI::SetTintColor(const Color& color, int32_t index) {
    const Ref<Graphic> graphic = GetComponent<Graphic>();
    // The product starts from the given colour and not from the graphic's present one, so repeated
    // calls do not add up. An index outside the list leaves the graphic as it is.
    if (graphic && index >= 0 && static_cast<size_t>(index) < TintColor.size())
        graphic->SetColor(color * TintColor[static_cast<size_t>(index)]);
}
