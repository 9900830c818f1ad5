#pragma once

#include <string>
#include <vector>

#include "engine/world/Component.h"
#include "screens/heroes/HeroScreenTypes.h"

class UIAssetIcon;

// The stars of one grade.
class ActorStar : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(StarType _star_type, int32_t _awake_level);
    static std::string GetIconPath(StarType type);  // the level of awakening follows it
    void SetActive(bool on) { GetObject()->SetActive(on); }

    std::vector<Ref<UIAssetIcon>> starIconArray;
    StarType _starType{};
};

// A grade in stars. Each grade has an entry of its own, of which one shows.
class ActorGradeUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetGrade(int32_t grade);  // from 1; 0 for none
    void Clear();
    void Reset();  // hides only the entry that shows
    bool IsValidGradeIndex(int32_t index) const { return static_cast<size_t>(index) < gradeList.size(); }
    void ShowBackground(bool on);

    std::vector<Ref<ActorStar>> gradeList;
    Ref<SceneObject> background;
    ::StarType StarType{};

private:
    Ref<ActorStar> CurStars() const;

    int32_t _curGrade = 0;
};
