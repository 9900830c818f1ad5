#pragma once

#include "core/Game.h"
#include "engine/math/Color32.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

// Name and difficulty of the selected battle's map, in the windows before and after the battle.
class MapAddInfo : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr Color32 DifficultyColor_Easy{225, 171, 60, 255};
    static constexpr Color32 DifficultyColor_Normal{182, 80, 78, 255};
    static constexpr Color32 DifficultyColor_Hard{78, 56, 124, 255};
    static Color32 GetLevelColor(int32_t dailyDungeonLevel);
    // In one of these colours, on a plate against which it can be read: the image of the label's parent.
    static void ShowDifficulty(const Ref<Text>& label, const std::string& text, Color32 color);

    void Init();  // nothing without a selected map
    void SetMapNameText();

    Ref<Text> _mapName;
    Ref<Text> _difficulty_txt;
    Ref<SceneObject> _difficulty_object;
    Ref<SceneObject> _trophy_object;
};
