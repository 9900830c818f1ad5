#pragma once

#include <string>
#include <vector>

#include "battle/flow/BattleFinishType.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class RectTransform;
class Sprite;
class Text;
}  // namespace engine

class LocalizeString;

// The banner of a victory, or of any other end, with the stars of the clear grade.
class BattleResultUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(BattleFinishType type, int32_t grade);
    // These two need exactly one entry for each of their images.
    void SetImage(const std::vector<Ref<Sprite>>& _sprite);
    void SetBgImage(const std::vector<Color>& _color);
    void SetGradeImage(int32_t grade);  // one without a sprite changes nothing

private:
    Ref<LocalizeString> resultText;
    Ref<Image> gradeImage;
    std::vector<Ref<Image>> imageTargetArray;
    std::vector<Ref<Image>> imageBgArray;
    std::vector<Ref<Sprite>> winSpriteArray;
    std::vector<Ref<Sprite>> loseSpriteArray;
    std::vector<Ref<Sprite>> gradeSprtieArray;
    std::vector<Color> winColorArray;
    std::vector<Color> loseColorArray;
};

// Shakes the stars of a grade while its object is shown. The jolts add up: a clip puts them back.
class ClearStarEffect : public Component {
    DESCRIBED_COMPONENT
protected:
    void OnLateUpdate() override;

private:
    Ref<RectTransform> ShakeTransform;
    float shakePower = 3;
};

class WinAndLoseUI : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<Sprite> GetSprite(bool win) const { return win ? winSprite : loseSprite; }

private:
    Ref<Sprite> winSprite;
    Ref<Sprite> loseSprite;
};

// A line with a hero's level and name.
class CombatResultActorInfo : public Component {
    DESCRIBED_COMPONENT
public:
    void SetActorLevel(int32_t actorLevel);
    void SetActorName(const std::string& actorName);

private:
    Ref<Text> levelText;
    Ref<Text> nameText;
};
