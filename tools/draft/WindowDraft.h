#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Type.h"

// The first scene text of a window or widget, from nothing but the description of its class, and meant to be
// edited: the common frame, a part in the shared styles for every reference, a template for every kind of
// entry, and the clicks bound to the operations of like names. All of it lies inside 1280 x 720.
class WindowDraft {
public:
    // `templates` are the classes that have a template of their name already.
    WindowDraft(const TypeInfo& component, std::set<std::string> templates = {});

    std::map<std::string, std::string> files;  // text by file name

private:
    struct Part {
        std::string name;   // with its template, if it has one
        std::string words;  // what follows the placement
        float height;
        std::string below = {};  // lines, indented by the depth below the part
    };
    struct Body {
        std::string fields;  // those that names alone don't connect
        std::vector<Part> parts;
    };

    void DraftWindow(const TypeInfo& type);
    float DraftTemplate(const TypeInfo& type);  // answers its height
    Body DraftBody(const TypeInfo& type);
    Part DraftPart(const std::string& name, const TypeInfo& type);
    Part DraftList(const std::string& name, const TypeInfo& type);
    static void BindOperations(const TypeInfo& type, std::vector<Part>& parts);
    static std::string Arrange(const std::vector<Part>& parts, float width, float height,
                               const std::string& indent);

    std::set<std::string> templates;
    std::map<std::string, float> heights;  // of the templates drafted here; 0 while it is being drafted
};
