#pragma once

#include <optional>

#include "engine/math/Vector2.h"
#include "engine/world/Component.h"
#include "ui/tooltips/TooltipTypes.h"

class LocalizeString;
class StandardItem;
class TooltipDataBase;

// Base of the tooltip windows. They come from a pool with the content of their last use, so SetData has to
// fill or hide every widget.
class TooltipUIBase : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr float BOTTOM_OFFSET = 20;  // below the description
    static constexpr float TEXT_LINE_OFFSET = 10;

    virtual TooltipType GetTooltipType() const = 0;
    bool IsValidData(const Ref<TooltipDataBase>& data) const;  // of its own kind, or of an item slot
    bool InitData(const Ref<TooltipDataBase>& _input);
    void Show(bool IsDefalut);  // only with valid data; `IsDefalut` keeps its size
    void Hide();

    bool isValidData = false;

protected:
    virtual void Initialize() {}
    virtual void SetData(const Ref<TooltipDataBase>& data) = 0;
    virtual void Clear() {}
    virtual void Align() {}  // as high as its content

    void OnCreate() override { Prepare(); }

    Vector2 defaultSize() const { return _defaultSize.value_or(Vector2()); }  // as the template has it
    static void SetFont(const Ref<LocalizeString>& label);
    static float MeasureHeight(const Ref<LocalizeString>& label);  // in the font of the selected language
    static Shared<StandardItem> ItemOf(const Ref<TooltipDataBase>& data);  // of any record that names one

private:
    void Prepare();

    std::optional<Vector2> _defaultSize;
};
