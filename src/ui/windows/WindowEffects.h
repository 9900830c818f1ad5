#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Image;
class RectTransform;
}  // namespace engine

// Small movements of windows and their decoration.

// A panel that pops open whenever it is shown, and can shrink shut. It takes two frames at least, however long they
// are; while game time stands still it is open at once.
class WindowEffect_Scale : public Component {
    DESCRIBED_COMPONENT
public:
    void InitScale(bool _isOpen);  // only the size it begins with
    void Init(bool _isOpen);
    void SetScale(float _scale);

protected:
    void OnEnable() override;

private:
    Routine OnProcess_Scale();

    Ref<RectTransform> effectTransform;  // its own without one
    float startScale = 0.3f;
    float _startScale = 0;
    float _goalScale = 0;
};

// Hides its object a while after it was shown.
class DelayActiveObject : public Component {
    DESCRIBED_COMPONENT
public:
    float delayTime = 3;

protected:
    void OnEnable() override { StartRoutine(OnProcess_Hide()); }

private:
    Routine OnProcess_Hide();
};

// Spins its object and lets its colour pulse, each if it is asked to.
class K2_UIRotate : public Component {
    DESCRIBED_COMPONENT
protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void Pulse();

    bool _bUseRoate = true;
    float _fStart = 0;  // the difference is turned in 1 / speed seconds
    float _fEnd = 0;
    float _fSpeed = 1;
    Ref<Image> _image;
    bool _bColorTween = false;
    Color _clrStart = Color::white;
    Color _clrEnd = Color::white;
    float _clrCurValue = 0;  // 0 to 1 and on to 2, where it has come back
};

// Hides objects while a sub-window opens, until one closes.
class ChatEffectCompoent : public Component {
    DESCRIBED_COMPONENT
public:
    void SetActive(bool on);
    void OnOpenSubWindow(SubWindowType) { SetActive(false); }
    void OnCloseSubWindow(SubWindowType) { SetActive(true); }

protected:
    void OnEnable() override;
    void OnDestroy() override { windows.End(); }

private:
    Listening windows;  // outlasts being hidden

    std::vector<Ref<SceneObject>> ObActiveList;
};

// Hides an object while any sub-window is open or the battle is paused.
class ChatEffectControl : public Component {
    DESCRIBED_COMPONENT
public:
    void SetActive(bool on);
    void OnOpenSubWindow(SubWindowType) { SetActive(false); }
    void OnCloseSubWindow(SubWindowType);
    void OnChangePuase(bool _is_Pause) { SetActive(!_is_Pause); }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { windows.End(); }

private:
    Listening windows;  // outlasts being hidden

    Ref<SceneObject> _gameObject;  // its own without one
    bool _isHiding = false;
};
