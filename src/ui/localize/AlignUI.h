#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class RectTransform;
class Text;
}  // namespace engine

// An icon and a text side by side.
class AlignUI_IconText : public Component {
    DESCRIBED_COMPONENT
public:
    void AlignIconText(float _preferred_width);  // both together in the middle, or the icon before the text
    void AlignTextIcon(float _preferred_width, float _start_pos_y);  // the icon behind it
    void SetSizeTextIcon(float _preferred_width, const Ref<RectTransform>& _shadow_text_rect);

    float fInterval = 5;
    float textIconPosY = 5;
    bool isLeft = true;

private:
    Ref<RectTransform> iconRectTransform;
    Ref<RectTransform> textRectTransform;
};

// Texts below each other, each as high as it needs.
class AlignUI_List : public Component {
    DESCRIBED_COMPONENT
public:
    void ClearAlignList() { _alignList.clear(); }
    void AddAlignList(const Ref<RectTransform>& _rectTransform);  // and shows it
    // Grows with them; with _parent_size_fix only as far as it must. With _text_size_fix they stand in its
    // middle, else they begin where the first one is.
    void Align(bool _text_size_fix, bool _parent_size_fix);
    void Align(float _start_pos_y);
    float GetAllHeight() const;
    bool IsSameList() const { return _alignList.size() == _textList.size(); }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    float HeightOf(size_t index) const;

    float topVal = 0;
    Ref<RectTransform> _rectTransform;
    std::vector<Ref<RectTransform>> _alignList;
    std::vector<Ref<Text>> _textList;  // of each, or none
};
