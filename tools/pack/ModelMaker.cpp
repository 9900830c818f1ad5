/*
 * Turns names and a few measures into the files of simple models: meshes listed as boxes, balls,
 * cones and cylinders, object templates, animation clips and glow pictures. The makers at the end
 * join text from the helpers above them and return it as a map from file name to content; nothing
 * is written to disk here. Meshes, templates and clips refer to bones by names spelled out in
 * each, so a bone renamed in one must be renamed in the others. Colors come from a checksum of the
 * name, so a name keeps its color from run to run.
 */
#include "ModelMaker.h"

#include <cmath>
#include <cstdio>
#include <stdexcept>
#include <vector>

#include "IconMaker.h"
#include "Painter.h"
#include "PatchListWriter.h"
#include "engine/Format.h"
#include "engine/Type.h"
#include "engine/scenefile/SceneText.h"

using namespace engine;

namespace {

// Begins with a space because it is appended straight after the mesh field, inside the same
// parentheses.
const std::string actorMaterial = " materials=[Shader/Actor.material]";

std::string Number(float value) { return FormatNumber(std::round(value * 1000) / 1000); }
std::string Point(float x, float y, float z) {
    return "(" + Number(x) + " " + Number(y) + " " + Number(z) + ")";
}

// Expects channels from 0 to 1. The cast cuts the fraction off, so 0.75 gives 191.25, then 191,
// written as bf.
std::string HexColor(const Color& color) {
    char text[16];
    std::snprintf(text, sizeof text, "#%02x%02x%02x", static_cast<int>(color.r * 255),
                  static_cast<int>(color.g * 255), static_cast<int>(color.b * 255));
    return text;
}
// The checksum modulo 360 is a hue in degrees, divided by 360 to fit the 0 to 1 that FromHue is
// given here. Callers append a digit to the name to get a further hue that is just as stable.
std::string ColorOf(const std::string& name, float saturation = 0.55f, float brightness = 0.75f) {
    return HexColor(Painter::FromHue(static_cast<float>(Crc32(name) % 360) / 360, saturation, brightness));
}

// Components come from the game; one that it does not have yet would only fill the log.
std::string IfKnown(const std::string& type, const std::string& fields = {}) {
    // The leading space lets callers append the result directly to an object's line, and the empty
    // string leaves that line as it was.
    return FindType(type) == nullptr ? "" : " " + type + fields;
}

// Writes one entry of a mesh's parts list. The bone is quoted because bone names contain spaces;
// with an empty bone or empty angles the field is left out altogether.
std::string Part(const std::string& bone, const std::string& form, const std::string& size,
                 const std::string& position, const std::string& color, const std::string& angles = {}) {
    return "    (" + (bone.empty() ? "" : "bone=\"" + bone + "\" ") + "form=" + form + " size=" + size +
           " position=" + position + " color=" + color + (angles.empty() ? "" : " angles=" + angles) + ")\n";
}

// Sizes and positions are fixed and do not grow with the figure, so a weapon is as long in a small
// hand as in a large one. A name that is not listed, such as None, gives no parts and leaves the
// hand empty.
std::string WeaponParts(const std::string& weapon, const std::string& color) {
    const std::string hand = "Bip001 R Hand";
    if (weapon == "Sword")
        return Part(hand, "Box", Point(0.06f, 0.06f, 0.8f), Point(0, 0, 0.45f), "#d8dde6") +
               Part(hand, "Box", Point(0.26f, 0.05f, 0.05f), Point(0, 0, 0.08f), color);
    if (weapon == "Axe")
        return Part(hand, "Cylinder", Point(0.06f, 1, 0.06f), Point(0, 0, 0.3f), "#7a5a3a", Point(90, 0, 0)) +
               Part(hand, "Box", Point(0.05f, 0.38f, 0.28f), Point(0, 0.12f, 0.7f), "#b8bfca");
    if (weapon == "Staff")
        return Part(hand, "Cylinder", Point(0.06f, 1.5f, 0.06f), Point(0, 0.1f, 0), "#7a5a3a") +
               Part(hand, "Ball", Point(0.2f, 0.2f, 0.2f), Point(0, 0.95f, 0), color);
    // The two limbs mirror each other: each is 0.55 long, centered 0.25 above or below the hand,
    // and tilted by 20 degrees the opposite way. They overlap slightly at the grip.
    if (weapon == "Bow")
        return Part(hand, "Box", Point(0.05f, 0.55f, 0.06f), Point(0, 0.25f, 0.05f), "#8a5f35",
                    Point(-20, 0, 0)) +
               Part(hand, "Box", Point(0.05f, 0.55f, 0.06f), Point(0, -0.25f, 0.05f), "#8a5f35",
                    Point(20, 0, 0));
    return "";
}

// Writes the mesh for a plan, with every measure a share of its height or width. Only persons and
// beasts have hands to hold something, so plan.weapon has no effect on carts and ghosts.
std::string MeshOf(const std::string& name, const ModelPlan& plan) {
    const float h = plan.height, w = plan.width;
    const std::string cloth = plan.color.empty() ? ColorOf(name) : plan.color;
    // The digits added to the name change its checksum, so these hues are independent of the
    // cloth's. They also stay derived from the name when the plan sets a color of its own.
    const std::string dark = ColorOf(name + "2", 0.4f, 0.35f),
                      skin = plan.isHero ? "#e8c4a0" : ColorOf(name + "3", 0.35f, 0.7f);
    std::string parts;
    if (plan.shape == ModelPlan::Shape::Cart) {
        // The wheels sit at x = -w and w, just at the sides of a box that is 2w wide. A cylinder
        // stands upright by itself, so the 90 degrees about z lay its axis across the cart.
        parts = Part("Bip001 Pelvis", "Box", Point(w * 2, h * 0.4f, h * 1.2f), Point(0, 0, 0), "#9a6b3f");
        for (const float x : {-1.0f, 1.0f})
            for (const float z : {-0.4f, 0.4f})
                parts += Part("Bip001 Pelvis", "Cylinder", Point(h * 0.45f, 0.1f, h * 0.45f),
                              Point(x * w, -h * 0.25f, z * h), "#5a3f25", Point(0, 0, 90));
    } else if (plan.shape == ModelPlan::Shape::Ghost) {
        // A ball for the body and a cone turned upside down below it, in place of legs. The eyes
        // are pushed forward by 0.42w, close to the ball's surface at 0.5w, or they would be
        // hidden inside it.
        parts = Part("Bip001 Spine", "Ball", Point(w, h * 0.5f, w), Point(0, h * 0.1f, 0), cloth) +
                Part("Bip001 Pelvis", "Cone", Point(w * 0.8f, h * 0.5f, w * 0.8f), Point(0, -h * 0.1f, 0),
                     cloth, Point(180, 0, 0));
        for (const float x : {-1.0f, 1.0f})
            parts += Part("Bip001 Head", "Ball", Point(0.1f, 0.14f, 0.06f), Point(x * 0.13f, 0, w * 0.42f),
                          "#fff6c0");
    } else {
        // Persons and beasts share the skeleton and most parts. A beast differs by a broader
        // chest, a head set lower and horns instead of hair.
        const bool isBeast = plan.shape == ModelPlan::Shape::Beast;
        parts = Part("Bip001 Pelvis", "Box", Point(w * 0.75f, h * 0.13f, w * 0.5f), Point(0, 0, 0), dark) +
                Part("Bip001 Spine", "Box", Point(w * (isBeast ? 1.15f : 0.9f), h * 0.3f, w * 0.55f),
                     Point(0, h * 0.12f, 0), cloth) +
                Part("Bip001 Head", "Ball", Point(h * 0.15f, h * 0.17f, h * 0.16f),
                     Point(0, h * (isBeast ? 0.03f : 0.06f), 0), skin);
        // The sign of x mirrors the horns: the one at +x turns by -30 degrees about z and the one
        // at -x by 30, so both lean outwards. The hair is a ball a little wider than the head, but
        // moved up and back to leave the face free.
        if (isBeast)
            for (const float x : {-1.0f, 1.0f})
                parts += Part("Bip001 Head", "Cone", Point(h * 0.06f, h * 0.16f, h * 0.06f),
                              Point(x * h * 0.08f, h * 0.16f, 0), "#e6dcc0", Point(0, 0, -x * 30));
        else
            parts += Part("Bip001 Head", "Ball", Point(h * 0.165f, h * 0.13f, h * 0.18f),
                          Point(0, h * 0.095f, -h * 0.015f), dark);
        // Limbs hang down from their bones, so that they turn about the joint. A leg is 0.43h long
        // and centered 0.215h below its bone, which puts its top exactly at the hip; an arm
        // reaches 0.02h above the shoulder.
        for (const char* side : {"L", "R"}) {
            const std::string bone = std::string("Bip001 ") + side;
            parts += Part(bone + " Leg", "Box", Point(w * 0.28f, h * 0.43f, w * 0.3f),
                          Point(0, -h * 0.215f, 0), dark) +
                     Part(bone + " Arm", "Box", Point(w * 0.22f, h * 0.3f, w * 0.24f),
                          Point(0, -h * 0.13f, 0), cloth) +
                     Part(bone + " Hand", "Ball", Point(w * 0.2f, w * 0.2f, w * 0.2f), Point(0, 0, 0), skin);
        }
        parts += WeaponParts(plan.weapon, cloth);
    }
    return "parts = [\n" + parts + "]\n";
}

// Writes the template: the components on the first line, then the skeleton, where deeper
// indentation makes a child and each position counts from the parent. With that the head lies at
// 0.47h + 0.07h + 0.31h = 0.85h, and the head's top 0.15h further up, at exactly h.
std::string ObjectOf(const std::string& name, const std::string& bundle, const ModelPlan& plan,
                     const std::string& clips) {
    // The arms are 0.22w wide, so at 0.58w their inner edge is at 0.47w, just outside a person's
    // chest, which ends at 0.45w.
    const float h = plan.height, w = plan.width, shoulder = w * 0.58f;
    // The text ends the line as well, so a node written without a position has to bring its own
    // line break.
    const auto at = [](float x, float y, float z) {
        return " [" + Number(x) + " " + Number(y) + " " + Number(z) + "]\n";
    };
    const std::string controller =
        IfKnown("ActorModelController",
                "(_isPlayer=" + std::string(plan.isHero ? "true" : "false") + " _BundleName=" + bundle + ")");
    // The collider's center is at half the height, so that its box stands on the ground with the
    // figure's root at its feet. The right weapon's tail at 0.85 is the tip of the sword, whose
    // blade is 0.8 long and centered at 0.45. Names with spaces need their quotes.
    return name + " AnimationPlayer(playAutomatically=false clips=[" + clips +
           "]) BoxCollider(center=" + Point(0, h / 2, 0) + " size=" + Point(w * 1.2f, h, w) + ")" +
           controller + IfKnown("ActorSkinnedMeshRendererComponent") + "\n" +
           "  Body SkinnedMeshRenderer(mesh=" + name + ".mesh" + actorMaterial + ")\n" + "  CAM" +
           at(0, h * 0.9f, 0) + "  Locomotion\n" + "  \"Bip001 Footsteps\"\n" + "  \"Bip001 Pelvis\"" +
           at(0, h * 0.47f, 0) + "    \"Bip001 L Leg\"" + at(-w * 0.2f, 0, 0) + "    \"Bip001 R Leg\"" +
           at(w * 0.2f, 0, 0) + "    \"Bip001 Spine\"" + at(0, h * 0.07f, 0) + "      \"Bip001 Head\"" +
           at(0, h * 0.31f, 0) + "        \"Bip001 HeadTop\"" + at(0, h * 0.15f, 0) +
           "      \"Bip001 L Arm\"" + at(-shoulder, h * 0.25f, 0) + "        \"Bip001 L Hand\"" +
           at(0, -h * 0.29f, 0) + "          \"L Weapon Tail\"" + at(0, 0, 0.8f) + "      \"Bip001 R Arm\"" +
           at(shoulder, h * 0.25f, 0) + "        \"Bip001 R Hand\"" + at(0, -h * 0.29f, 0) +
           "          \"Weapon Enchant\"" + at(0, 0, 0.4f) + "          \"R Weapon Tail\"" + at(0, 0, 0.85f);
}

// ---- Movements: for each bone its angles at parts of the clip's length ----

struct Move {
    // Both pointers refer to string literals and are not owned, so a name put together at run time
    // must not be stored here.
    const char* bone;
    const char* value;  // Angles or Position
    // Each key is a share of the clip's length, from 0 to 1, and the value as finished text. A
    // track may end before 1.
    std::vector<std::pair<float, std::string>> keys;
};

std::string Clip(float length, bool loops, const std::vector<Move>& moves) {
    std::string text = "length = " + Number(length) + "\n" + (loops ? "loops = true\n" : "") + "tracks = [\n";
    for (const Move& move : moves) {
        text += "    (path=\"" + std::string(move.bone) + "\" value=" + move.value + " keys=[";
        for (const auto& [part, value] : move.keys) text += "(" + Number(part * length) + " " + value + ")";
        text += "])\n";
    }
    return text + "]\n";
}

// Chooses a movement by the words within the state's name, in capitals. The first match wins, so
// the order of the tests matters: a name with both KNOCK and DOWN falls and stays down instead of
// flinching, and one with both DOWN and LOOP keeps swaying.
std::string MakeClip(const std::string& state, float length) {
    const std::string rest = Point(0, 0, 0);
    // Goes back to its first value at the end, so that a looping clip has no jump where it starts
    // again.
    const auto swing = [&](const char* bone, float from, float to) {
        return Move{
            bone, "Angles", {{0, Point(from, 0, 0)}, {0.5f, Point(to, 0, 0)}, {1, Point(from, 0, 0)}}};
    };
    const auto has = [&state](const char* word) { return state.find(word) != std::string::npos; };
    // Each arm swings against the leg of its own side: the left leg starts at 35 degrees while the
    // left arm starts at -30.
    if (has("RUN"))
        return Clip(length, true,
                    {swing("Bip001 L Leg", 35, -35), swing("Bip001 R Leg", -35, 35),
                     swing("Bip001 L Arm", -30, 30), swing("Bip001 R Arm", 30, -30)});
    // A stunned figure uses the same sway, but bent over, between 20 and 28 degrees instead of 0
    // and 3.
    if (has("IDLE") || has("STUN") || has("LOOP"))
        return Clip(length, true,
                    {swing("Bip001 Spine", has("STUN") ? 20 : 0, has("STUN") ? 28 : 3),
                     swing("Bip001 L Arm", 4, -4), swing("Bip001 R Arm", -4, 4)});
    // There is no key back to rest, unlike in the blows below: the clip ends with the body lying.
    if (has("DEATH") || has("DOWN"))
        return Clip(length, false,
                    {{"Bip001 Spine", "Angles", {{0, rest}, {0.6f, Point(-75, 0, 0)}, {1, Point(-80, 0, 0)}}},
                     {"Bip001 L Leg", "Angles", {{0, rest}, {0.6f, Point(-85, 0, 0)}}},
                     {"Bip001 R Leg", "Angles", {{0, rest}, {0.6f, Point(-80, 0, 0)}}}});
    if (has("VICTORY"))
        return Clip(
            length, false,
            {{"Bip001 R Arm", "Angles", {{0, rest}, {0.3f, Point(-165, 0, 0)}, {1, Point(-160, 0, 10)}}}});
    if (has("STRUCK") || has("KNOCK") || has("BREAK"))
        return Clip(length, false,
                    {{"Bip001 Spine", "Angles", {{0, rest}, {0.3f, Point(-25, 10, 0)}, {1, rest}}}});
    // Attacks and skills: drawn back, struck, and back to rest.
    const float turn = static_cast<float>(Crc32(state) % 50);
    // The turn is 0 to 49 degrees, taken from the state's checksum, so different skills swing
    // differently but each one alike every time. The spine follows with 0.6 of the arm's turn. The
    // strike from 0.25 to 0.45 is quick, and the rest of the clip is recovery.
    return Clip(
        length, false,
        {{"Bip001 R Arm",
          "Angles",
          {{0, rest}, {0.25f, Point(-140, turn, 0)}, {0.45f, Point(-20, -turn, 0)}, {1, rest}}},
         {"Bip001 Spine",
          "Angles",
          {{0, rest}, {0.25f, Point(-8, turn * 0.6f, 0)}, {0.45f, Point(14, -turn * 0.6f, 0)}, {1, rest}}}});
}

// Changes only ASCII letters and does not depend on the locale; other bytes pass through as they
// are.
std::string LowerCase(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    return text;
}

}  // namespace

// Reads one plan a line, starting from the defaults of ModelPlan, so a line names only what
// differs. Problems from the parser and unknown fields are gathered in one list, and the first of
// them is thrown with its line number. isHero has no field here and stays false until a caller
// sets it.
std::map<std::string, ModelPlan> ModelMaker::ReadPlans(const std::string& text) {
    std::map<std::string, ModelPlan> plans;
    std::vector<SceneProblem> problems;
    for (const SceneItem& line : ParseStyleText(text, problems)) {
        // A name that occurs twice continues the same plan, with later fields replacing earlier
        // ones.
        ModelPlan& plan = plans[line.name];
        for (const SceneItem& field : line.value.items) {
            const std::string& value = field.value.text;
            if (field.name == "height")
                plan.height = std::stof(value);
            else if (field.name == "width")
                plan.width = std::stof(value);
            else if (field.name == "color")
                plan.color = value;
            else if (field.name == "weapon")
                plan.weapon = value;
            else if (field.name == "shape")
                plan.shape = value == "Beast"   ? ModelPlan::Shape::Beast
                             : value == "Ghost" ? ModelPlan::Shape::Ghost
                             : value == "Cart"  ? ModelPlan::Shape::Cart
                                                : ModelPlan::Shape::Person;
            else
                problems.push_back({field.value.line, "models have no " + field.name});
        }
    }
    if (!problems.empty())
        throw std::runtime_error("models.txt:" + std::to_string(problems[0].line) + ": " + problems[0].text);
    return plans;
}

// Clip files are named by the state alone, without the unit, so the files of two units must not be
// merged into one map. The map of clips is sorted, which keeps the list of clips in the template
// in a stable order.
ModelMaker::Files ModelMaker::MakeUnit(const std::string& name, const std::string& bundle,
                                       const ModelPlan& plan, const std::map<std::string, float>& clips) {
    Files files;
    std::string clipNames;
    for (const auto& [state, length] : clips) {
        const std::string file = LowerCase(state) + ".anim";
        files[file] = MakeClip(state, length);
        clipNames += (clipNames.empty() ? "" : " ") + file;
    }
    files[name + ".mesh"] = MeshOf(name, plan);
    files[name + ".object"] = ObjectOf(name, bundle, plan, clipNames);
    return files;
}

// Guesses the kind of item from lowercase words in its name; whatever matches nothing becomes
// armor around the chest. There is no plan here, so sizes are fixed.
ModelMaker::Files ModelMaker::MakeItem(const std::string& name) {
    const std::string color = ColorOf(name, 0.6f, 0.85f);
    const auto has = [&name](const char* word) { return name.find(word) != std::string::npos; };
    std::string parts, bone = "Bip001 Spine";
    if (has("helm") || has("head")) {
        bone = "Bip001 Head";
        parts = Part(bone, "Ball", Point(0.34f, 0.28f, 0.36f), Point(0, 0.18f, 0), color);
    } else if (has("weapon") || has("sword") || has("staff") || has("bow") || has("axe")) {
        // WeaponParts puts its parts on this same bone by itself; the name is repeated here for
        // the component's list of bones, and the two must agree.
        bone = "Bip001 R Hand";
        // Staff is tested before bow, and a name with neither word nor ending gets a sword:
        // weapon_rng gives a bow.
        parts = WeaponParts(has("staff") || has("_clr") || has("_wtc") ? "Staff"
                            : has("bow") || has("_rng")                ? "Bow"
                                                                       : "Sword",
                            color);
    } else if (has("back") || has("cape") || has("wing")) {
        parts = Part(bone, "Box", Point(0.5f, 0.8f, 0.05f), Point(0, 0, -0.28f), color, Point(8, 0, 0));
    } else {
        parts = Part(bone, "Box", Point(0.64f, 0.5f, 0.44f), Point(0, 0.2f, 0), color);
    }
    const std::string component =
        IfKnown("ActorItemModel", "(_Renders=[.] _skinRenders=[.] _bones=[\"" + bone + "\"])");
    return {{name + ".mesh", "parts = [\n" + parts + "]\n"},
            {name + ".object",
             name + " SkinnedMeshRenderer(mesh=" + name + ".mesh" + actorMaterial + ")" + component + "\n"}};
}

ModelMaker::Files ModelMaker::MakeEffect(const std::string& name, const std::string& component) {
    // Decides by the name alone whether the effect goes on until it is removed or plays once.
    const bool lasts = name.find("loop") != std::string::npos || name.starts_with("zSkillGuide") ||
                       name == "caster" || name == "target" || name == "attack_range";
    // Lasting effects are discs on the ground, except stuns, which loop but use the ring of small
    // shapes below.
    const bool isFlat = lasts && name.find("stun") == std::string::npos;
    const std::string color = ColorOf(name, 0.7f, 1);
    std::string parts;
    // The disc is 0.02 thick and centered at 0.02, so its underside stays 0.01 above the ground
    // instead of coinciding with it.
    if (isFlat)
        parts = Part("", "Cylinder", Point(2, 0.02f, 2), Point(0, 0.02f, 0), color);
    else
        for (int i = 0; i < 5; ++i) {
            // 1.2566 is a fifth of a full turn in radians, which spreads five shapes evenly on a
            // circle of radius 0.4. The second, for example, lands at x = 0.38 and z = 0.124.
            const float angle = 1.2566f * static_cast<float>(i);
            parts += Part("", i % 2 == 0 ? "Ball" : "Cone", Point(0.22f, 0.3f, 0.22f),
                          Point(0.4f * std::sin(angle), 0.3f, 0.4f * std::cos(angle)), color);
        }
    // The lasting clip makes one full turn in 2 seconds; without smoothing its speed is constant,
    // so the restart does not show. The other swells from 0.2 to 1.3 within a quarter of a second
    // and then shrinks to nothing.
    const std::string clip = lasts ? "length = 2\nloops = true\ntracks = [(value=Angles smooth=false "
                                     "keys=[(0 (0 0 0)) (2 (0 360 0))])]\n"
                                   : "length = 0.8\ntracks = [(value=Scale keys=[(0 (0.2 0.2 0.2)) (0.25 "
                                     "(1.3 1.3 1.3)) (0.8 (0 0 0))])]\n";
    // The clip plays on the child, so it does not touch the position, turn or scale of the root,
    // where the component sits.
    return {{name + ".mesh", "parts = [\n" + parts + "]\n"},
            {name + ".anim", clip},
            {name + ".object",
             name + IfKnown(component) + "\n  body MeshRenderer(mesh=" + name +
                 ".mesh materials=[Shader/Effect.material] castsShadows=false) AnimationPlayer(clip=" + name +
                 ".anim)\n"}};
}

// Draws its picture instead of listing parts, so one of the returned files holds the bytes of a
// PNG and not text.
ModelMaker::Files ModelMaker::MakeScreenEffect(const std::string& name) {
    Painter painter(128, 128);
    const Color color = Painter::FromHue(static_cast<float>(Crc32(name) % 360) / 360, 0.4f, 1);
    painter.Draw(Painter::Circle(64, 64, 62), [&](float x, float y) {
        const float distance = std::hypot(x - 64, y - 64) / 62;
        // The opacity falls with the square of the distance from the rim: 0.8 in the middle, 0.2
        // halfway out and 0 at the edge, so the circle shows no border.
        return color.WithAlpha(0.8f * (1 - distance) * (1 - distance));
    });
    painter.Draw(Painter::Star(64, 64, 56, 8, 0.25f), Color::white.WithAlpha(0.7f));
    return {{name + ".png", painter.ToPng()},
            {name + ".object", name + " [center 0 0 128 128]" + IfKnown("UIEffectLifeTime") +
                                   "\n  body [fill] Image(sprite=" + name + ".png hitTarget=false)\n"}};
}

// Projectiles point along +z. An arrow's shaft ends at z = 0.4, and its tip, 0.18 long and
// centered at 0.48, begins at 0.39, so no gap shows. Anything else is a ball with a cone trailing
// behind it. Both kinds get the same collider.
ModelMaker::Files ModelMaker::MakeProjectile(const std::string& name) {
    const std::string color = ColorOf(name, 0.6f, 1);
    const bool isArrow = name.find("arrow") != std::string::npos;
    const std::string parts =
        isArrow ? Part("", "Box", Point(0.04f, 0.04f, 0.8f), Point(0, 0, 0), "#a57c4a") +
                      Part("", "Cone", Point(0.1f, 0.18f, 0.1f), Point(0, 0, 0.48f), color, Point(90, 0, 0))
                : Part("", "Ball", Point(0.4f, 0.4f, 0.4f), Point(0, 0, 0), color) +
                      Part("", "Cone", Point(0.3f, 0.7f, 0.3f), Point(0, 0, -0.4f), color, Point(-90, 0, 0));
    return {{name + ".mesh", "parts = [\n" + parts + "]\n"},
            {name + ".object", name + " layer=Projectile BoxCollider(size=" + Point(0.4f, 0.4f, 0.8f) + ")" +
                                   IfKnown("RigidBody") + IfKnown("ProjectileObject") +
                                   "\n  body MeshRenderer(mesh=" + name +
                                   ".mesh materials=[Shader/Effect.material] castsShadows=false)\n"}};
}
