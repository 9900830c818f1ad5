#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

struct CompareVariableData {
    DESCRIBED_RECORD
    Ref<SceneObject> parentObj;
    Ref<Text> varText;
};

// By how much a value would rise or fall.
class CompareVarUI : public Component {
    DESCRIBED_COMPONENT
public:
    void SetVariable(int32_t start, int32_t goal);  // hidden when they are the same
    void SetVariable_Up(int32_t val);
    void SetVariable_Down(int32_t val);
    void HideVariable();

protected:
    void OnCreate() override { HideVariable(); }

private:
    CompareVariableData upVar;
    CompareVariableData downVar;
};

// An amount of gold as text, which may have colours in it.
class GoldView : public Component {
    DESCRIBED_COMPONENT
public:
    void SetGold(const std::string& text);

private:
    Ref<Text> txtGold;
};

// An arrow that points up or down.
class RotationArrowUpDown : public Component {
    DESCRIBED_COMPONENT
public:
    void SetRotationArrow();  // the other way
    void SetRotationArrow(bool isUp);

private:
    Ref<SceneObject> upArrow;
    Ref<SceneObject> downArrow;
};
