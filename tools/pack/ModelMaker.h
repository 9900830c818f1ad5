#pragma once

#include <map>
#include <set>
#include <string>

// Figures made of boxes on named bones, from a line of text, such as
//
//     mark = (height=1.8 width=0.7 color=#4a6fc0 weapon=Sword)
//
// and everything else in space that battles and the lobby show by name.
struct ModelPlan {
    enum class Shape { Person, Beast, Ghost, Cart };

    float height = 1.75f;
    float width = 0.65f;
    std::string color;             // "#rrggbb"; empty: by the name
    std::string weapon = "Sword";  // Sword, Staff, Bow, Axe, None
    Shape shape = Shape::Person;
    bool isHero = false;
};

class ModelMaker {
public:
    using Files = std::map<std::string, std::string>;

    static std::map<std::string, ModelPlan> ReadPlans(const std::string& text);

    // The template, its mesh and a clip for each state with a length in seconds.
    static Files MakeUnit(const std::string& name, const std::string& bundle, const ModelPlan& plan,
                          const std::map<std::string, float>& clips);
    static Files MakeItem(const std::string& name);  // worn on the bones of a hero
    static Files MakeEffect(const std::string& name, const std::string& component);
    static Files MakeScreenEffect(const std::string& name);  // on a canvas
    static Files MakeProjectile(const std::string& name);
};
