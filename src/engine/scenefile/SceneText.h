#pragma once

#include <string>
#include <string_view>
#include <vector>

// The text form of scenes and templates: one object a line, children indented below it.
//
//     # A comment. Brackets may run over several lines.
//     Shop [fill] ShopWindow(list=Rows)
//       Title [top 0 -20 600 48] Text($heading text="Shop")
//       closeBtn [topRight -16 -16 64 64] Image(sprite=ui/close.png) Button(clicked=ShopWindow.OnClickClose)
//       Rows off [fill 0 80 0 0] ScrollView
//       First : common/ItemSlot [left 20 0 96 96]        places the template common/ItemSlot.object
//         ~Icon/Count Text(fontSize=18)                  changes an object that came with the template
//
// After the name, in any order:
//   [...]            the placement. In a canvas: a corner, a side or `center` with x, y, width, height; `fill`
//                    with insets left, top, right, bottom; `fillTop`, `fillBottom`, `fillMiddle` with y, height,
//                    left, right; `fillLeft`, `fillRight`, `fillCenter` with x, width, top, bottom. In space: a
//                    position, then angles, then a scale.
//   Type(field=...)  a component and its fields; further ones of the same type too. `enabled=false` switches it off.
//   off              the object is not active
//   tag=...          and layer=... ; children take the layer over
//
// Values: numbers, true and false, texts with or without quotes, members of enums, #rrggbb or #rrggbbaa, records
// as (1 2 3) or (x=1 y=2), lists as [a b c]. `$name` stands for a value, or for several fields, of the file
// "interface.style". Assets go by their name. Objects and components go by name or path, looked up from the line's
// own object outwards; `none` leaves a reference empty. An event calls `Type.Operation`, with a fixed argument in
// brackets or `(*)` for the event's own value; `path:Type.Operation` says on which object.
//
// A reference that a component's line leaves out takes the part below with the name of the field (`closeBtn` above).
// Two such parts are reported; those below a part that has this field itself, as a list entry may, don't count.
namespace engine {

struct SceneItem;

struct SceneValue {
    std::string text;
    bool quoted = false;
    char bracket = 0;  // '(' or '[' when it has items; a text may stand before a '(': Image(color=red)
    std::vector<SceneItem> items;
    int32_t line = 0;

    bool IsWord(std::string_view word) const { return bracket == 0 && !quoted && text == word; }
};

struct SceneItem {
    std::string name;  // empty when it has none
    SceneValue value;
};

struct SceneNode {
    std::string name;
    std::string templateName;  // empty when it stands for itself
    bool changesTemplate = false;
    std::vector<SceneItem> items;
    std::vector<SceneNode> children;
    int32_t line = 0;
};

struct SceneProblem {
    int32_t line;
    std::string text;
};

// Reads what it can: of a faulty line the object stays, with what stands before the fault. Faults are named.
std::vector<SceneNode> ParseSceneText(std::string_view text, std::vector<SceneProblem>& problems);
// Lines of the form `name = value`.
std::vector<SceneItem> ParseStyleText(std::string_view text, std::vector<SceneProblem>& problems);

// The same form, ready to be read again and edited.
std::string WriteSceneText(const std::vector<SceneNode>& nodes);
std::string WriteSceneValue(const SceneValue& value);

}  // namespace engine
