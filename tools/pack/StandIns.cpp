#include "StandIns.h"

#include <algorithm>
#include <filesystem>
#include <future>
#include <set>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "IconMaker.h"
#include "MusicMaker.h"
#include "PatchListWriter.h"
#include "Prototypes.h"
#include "SoundFiles.h"
#include "SoundMaker.h"
#include "core/util/Crypt.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Files.h"
#include "engine/scenefile/SceneText.h"
#include "engine/text/Json.h"
#include "engine/text/Utf.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

// Columns that name assets: of which bundle, and of which kind. "{}" stands for what the column holds.
struct Column {
    const char* table;
    const char* column;
    const char* bundle;
    const char* file;
};
constexpr Column columns[] = {
    {"Actor", "IconPath", "ui/icons/actor", "{}.png"},
    {"Actor", "IconPath", "ui/icons/actor", "{}_battle.png"},
    {"BattleChapter", "BannerPath", "ui/icons/banner", "{}.png"},
    {"BattleMap", "InName", "ui/icons/banner", "mapbanner_{}.png"},
    {"BattleSector", "BGM", "bgm", "{}.ogg"},
    {"BattleDialogue", "Portrait", "ui/icons/actor", "{}.png"},
    {"ItemEquip", "IconPath", "ui/icons/item", "{}.png"},
    {"ItemMaterial", "IconPath", "ui/icons/item", "{}.png"},
    {"ItemJewel", "IconPath", "ui/icons/item", "{}.png"},
    {"ItemRune", "IconPath", "ui/icons/rune", "{}.png"},
    {"RewardPackage", "IconPath", "ui/icons/shop", "{}.png"},
    {"RewardPackage", "IconPathBig", "ui/icons/shop", "{}.png"},
    {"Mail", "Icon", "ui/icons/etc", "{}.png"},
    {"Shop", "Icon", "ui/icons/shop", "{}.png"},
    {"ShopGamble", "Icon", "ui/icons/shop", "{}.png"},
    {"Skill", "IconPath", "ui/icons/skill", "{}.png"},
    {"Skill", "PassiveProcHitEffect", "effects", "{}.object"},
    {"Skill", "PassiveProcSelfEffect", "effects", "{}.object"},
    {"SkillAffect", "IconPath", "ui/icons/condition", "{}.png"},
    {"SkillAffect", "EffectName", "effect_affect", "{}.object"},
    {"SkillAffect", "EffectName2", "effect_affect", "{}.object"},
    {"SkillAffect", "EffectName3", "effect_affect", "{}.object"},
    {"SkillAffect", "OnWorkEffect", "effects", "{}.object"},
    {"SpecialSkill", "BG_Change", "effects", "{}.object"},
    {"Story", "BG_Image", "ui/ui_dialog_bg", "{}.png"},
    {"Story", "Portrait_Left", "ui/icons/actor", "{}.png"},
    {"Story", "Portrait_Right", "ui/icons/actor", "{}.png"},
    {"Story", "Portrait_Middle", "ui/icons/actor", "{}.png"},
    {"Story", "BGM", "bgm", "{}.ogg"},
    {"LoadingTip", "ImagePath", "loadpage", "{}.png"},
};

// The digit at the end of an item model's name is its grade. Metal, fittings and wood are those of its icon.
Prototypes::Words ColorsOfItem(const std::string& name) {
    constexpr const char* colors[][4] = {
        {"#8a5f35", "#a09c95", "#856f55", "#846343"}, {"#3f9e5a", "#b8c0c4", "#af834e", "#6a6536"},
        {"#3a7be0", "#c7d4e2", "#cdd0d5", "#5f5961"}, {"#9a4ae0", "#ada5ca", "#eab64e", "#76485c"},
        {"#f08020", "#f1daa4", "#eab64e", "#974b25"}, {"#20c8c0", "#788791", "#eab64e", "#846343"}};
    const auto grade = static_cast<size_t>(name.back() - '1');
    const auto& [color, metal, trim, wood] = colors[grade < std::size(colors) ? grade : 0];
    return {{"color", color}, {"grade", color}, {"metal", metal}, {"trim", trim}, {"wood", wood}};
}

class StandInMaker {
public:
    StandInMaker(const std::string& contentFolder, const std::string& cacheFolder, Content& content)
        : folder(contentFolder), cache(cacheFolder), content(content),
          prototypes(contentFolder + "/standins") {}

    void Run() {
        ForgetOutdated();
        AskForListed();
        if (content.bundles.contains("gamebindata")) AskForTables();
        AskForEvents();
        MakeMusic();
        for (const auto& [bundle, name] : wanted) Make(bundle, name);
    }

private:
    // ---- What is wanted ----

    void Ask(const std::string& bundle, const std::string& name) { wanted.insert({bundle, name}); }

    void AskForListed() {
        std::istringstream lines(Files::ReadAnywhere(folder + "/standins/names.txt").value_or(""));
        std::string bundle, kind;
        for (std::string line; std::getline(lines, line);) {
            std::istringstream words(line);
            if (line.starts_with("#") || line.empty()) continue;
            if (!line.starts_with(" ")) {
                words >> bundle >> kind;
                if (!bundle.starts_with("resources/")) bundle = Content::BundleName(bundle);
                continue;
            }
            for (std::string name; words >> name;) Ask(bundle, name + kind);
        }
    }

    void AskForTables() {
        GameDB tables;
        for (const GameDB::Table& table : tables.Tables()) {
            const auto file = content.bundles["gamebindata"].find(std::string(table.name) + ".bytes");
            if (file == content.bundles["gamebindata"].end()) continue;
            table.reader.LoadDataFromMemory(file->second);
            for (const Column& column : columns)
                if (table.name == column.table) AskForColumn(table.reader, column);
            if (table.name == "Actor") MakeUnits(table.reader);
            if (table.name == "ItemEquip") AskForItemModels(table.reader);
        }
    }

    static std::string TextOf(const GDS_ManagerReader& table, std::string_view column, const void* record) {
        const FieldInfo* const field = table.RecordType().FindField(column);
        if (field == nullptr) throw std::logic_error("there is no column " + std::string(column));
        return *static_cast<const std::string*>(field->In(record));
    }

    void AskForColumn(const GDS_ManagerReader& table, const Column& column) {
        for (const void* record : table.AllRecords()) {
            const std::string value = TextOf(table, column.column, record);
            if (value.empty() || value == "None") continue;
            std::string file = column.file;
            Ask(column.bundle, file.replace(file.find("{}"), 2, value));
        }
    }

    void AskForItemModels(const GDS_ManagerReader& table) {
        for (const void* record : table.AllRecords())
            for (const char* heroClass : {"WAR", "CLR", "RNG", "WTC", "ROG"})
                if (const std::string file = TextOf(table, heroClass, record); !file.empty())
                    Ask(Content::BundleName("ActorItem/" + TextOf(table, "BundlePath", record)),
                        file + ".object");
    }

    // The animations and projectiles name effects, sounds and each other.
    void AskForEvents() {
        for (const fs::path& file : JsonFiles("animsync")) {
            const std::string actorBundle = Content::BundleName("ActorModel/" + file.stem().native());
            const JsonNode animations = ReadJson(file);
            for (const JsonNode& animation : animations.Children())
                for (const JsonNode& event : animation["events"].Children()) {
                    AskForObject("effects", event["sEffectName"]);
                    AskForObject("projectiles", event["sProjectileName"]);
                    AskForSound(event["sSoundName"], event["sSoundSyncBundleType"], actorBundle);
                }
        }
        for (const fs::path& file : JsonFiles("projectiles")) {
            const JsonNode projectile = ReadJson(file);
            Ask("projectiles", file.stem().native() + ".object");
            AskForObject("effects", projectile["sHitEffectName"]);
            AskForObject("effects", projectile["sHitEffectName_second"]);
            AskForSound(projectile["sHitSoundName"], projectile["sSoundSyncBundleType"],
                        "sounds/soundcommon");
        }
    }

    static JsonNode ReadJson(const std::string& path) {
        const std::optional<std::string> text = Files::ReadAnywhere(path);
        return text ? JsonNode::Parse(*text) : JsonNode();
    }

    std::vector<fs::path> JsonFiles(const char* kind) const {
        std::vector<fs::path> files;
        if (fs::exists(fs::path(folder) / kind))
            for (const fs::directory_entry& entry : fs::directory_iterator(fs::path(folder) / kind))
                if (entry.path().extension() == ".json") files.push_back(entry.path());
        std::sort(files.begin(), files.end());
        return files;
    }

    void AskForObject(const std::string& bundle, const JsonNode& name) {
        if (!name.Text().empty() && name.Text() != "None") Ask(bundle, name.Text() + ".object");
    }

    void AskForSound(const JsonNode& name, const JsonNode& kind, const std::string& actorBundle) {
        if (name.Text().empty()) return;
        const bool isCommon = kind.Text().find("Common") != std::string::npos;
        const bool isVoice = kind.Text() == "Voice";
        Ask(isCommon  ? "sounds/soundcommon"
            : isVoice ? "sounds/soundvoice"
                      : actorBundle,
            name.Text() + ".wav");
    }

    // ---- Units ----

    std::vector<SceneItem> ReadLines(const char* file) const {
        std::vector<SceneProblem> problems;
        std::vector<SceneItem> lines =
            ParseStyleText(Files::ReadAnywhere(folder + "/standins/" + file).value_or(""), problems);
        for (const SceneProblem& problem : problems)
            throw std::runtime_error(std::string(file) + ":" + std::to_string(problem.line) + ": " +
                                     problem.text);
        return lines;
    }

    void MakeUnits(const GDS_ManagerReader& actors) {
        for (const SceneItem& line : ReadLines("figures.txt"))
            for (const SceneItem& field : line.value.items) figures[line.name][field.name] = field.value.text;
        for (const SceneItem& line : ReadLines("clips.txt")) clips[line.name] = std::stof(line.value.text);
        for (const void* record : actors.AllRecords()) {
            const GDS_Actor& actor = *static_cast<const GDS_Actor*>(record);
            const std::string bundle = Content::BundleName("ActorModel/" + actor.Bundle);
            if (!actor.Model.empty() && !content.bundles[bundle].contains(actor.Model + ".object"))
                MakeUnit(actor, bundle);
        }
    }

    void MakeUnit(const GDS_Actor& actor, const std::string& bundle) {
        Prototypes::Words words = figures[actor.Model];
        words.try_emplace("figure", "person");
        words.try_emplace("height", "1.75");
        words.try_emplace("weapon", "none");
        words["bundle"] = actor.Bundle;
        words["isHero"] = actor.IsPlayer ? "true" : "false";
        words["gear"] = prototypes.Join("gear", words["gear"]);
        words.try_emplace("face", "plain");
        words["face"] = prototypes.Join("faces", words["face"]);
        words.try_emplace("eyes", "#241c28");
        if (actor.IsPlayer) words["skin"] = "#f4cba4";
        const float height = std::stof(words["height"]);

        for (const auto& [state, seconds] : ClipLengths(actor.Bundle)) {
            const std::string name = ToLower(state);
            content.AddStandIn(
                bundle, name + ".anim",
                prototypes.MakeClip(ChooseClip(words["figure"], actor.Bundle, name), state, seconds, height));
        }
        AddAll(bundle, prototypes.Make("weapons/" + words["weapon"], words["weapon"], words, height));
        AddAll(bundle, prototypes.Make("units/" + words["figure"], actor.Model, words, height));
    }

    // "mark_skill_3.anim" is his alone, and "wolf_run.anim" is for all of that figure.
    std::string ChooseClip(const std::string& figure, const std::string& unit,
                           const std::string& name) const {
        for (const std::string& owner : {unit, figure})
            if (std::string own = prototypes.Choose("clips", owner + "_" + name, ""); !own.ends_with('/'))
                return own;
        return prototypes.Choose("clips", name, "attack");
    }

    // The clips that all units have, and those that its animations name.
    std::map<std::string, float> ClipLengths(const std::string& actorBundle) const {
        std::map<std::string, float> lengths = clips;
        const JsonNode animations = ReadJson(folder + "/animsync/" + actorBundle + ".json");
        for (const JsonNode& animation : animations.Children()) {
            const std::string& own = animation["clip"].Text();
            const std::string& clip = own.empty() ? animation["state"].Text() : own;
            const bool isUsual = clips.contains(clip);
            float& length = lengths.try_emplace(clip, 0.8f).first->second;
            for (const JsonNode& event : animation["events"].Children())
                length = std::max(length, event["timeHit"].Float() + (isUsual ? 0.1f : 0.4f));
        }
        return lengths;
    }

    // ---- Making ----

    void AddAll(const std::string& bundle, const Prototypes::Files& files) {
        for (const auto& [name, bytes] : files) content.AddStandIn(bundle, name, bytes);
    }

    static std::string ResourcePath(const std::string& bundle, const std::string& file) {
        return bundle.substr(bundle.find('/') + 1) + "/" + file;
    }

    bool IsGiven(const std::string& bundle, const std::string& file) const {
        return bundle.starts_with("resources/") ? content.resources.contains(ResourcePath(bundle, file))
                                                : content.bundles[bundle].contains(file);
    }

    void Make(const std::string& bundle, const std::string& file) {
        if (IsGiven(bundle, file)) return;
        if (bundle.starts_with("resources/")) {
            content.resources[ResourcePath(bundle, file)] = MakeFile(bundle, file);
            return;
        }
        const std::string name = file.substr(0, file.rfind('.'));
        if (!file.ends_with(".object")) return content.AddStandIn(bundle, file, MakeFile(bundle, file));
        AddAll(bundle, MakeObject(bundle, name));
        if (bundle == "ui/ui_effect")
            content.AddStandIn(bundle, name + ".png", MakeFile(bundle, name + ".png"));
    }

    // The cloth of "back_mark_3" is in Mark's colour; metal and trimmings show the grade.
    Prototypes::Words ColorsOfWorn(const std::string& name) const {
        Prototypes::Words words = ColorsOfItem(name);
        for (const auto& [figure, look] : figures)
            if (name.find("_" + figure + "_") != std::string::npos) words["color"] = look.at("color");
        return words;
    }

    Prototypes::Files MakeObject(const std::string& bundle, const std::string& name) const {
        if (bundle == "ui/ui_effect") return prototypes.Make("screen/glow", name);
        if (bundle == "projectiles")
            return prototypes.Make(prototypes.Choose("projectiles", name, "bolt"), name);
        if (bundle.starts_with("actoritem/"))
            return prototypes.Make(prototypes.Choose("items", name, "chest"), name, ColorsOfWorn(name));
        if (bundle == "effect_affect")
            return prototypes.Make(prototypes.Choose("affects", name, "loop"), name);
        return prototypes.Make(prototypes.Choose("effects", name, "burst"), name);
    }

    // Takes a second for each piece, so they are made side by side; from now on they are among what is kept.
    void MakeMusic() {
        std::vector<std::future<std::string>> pieces;
        for (const auto& [bundle, name] : wanted)
            if (name.ends_with(".ogg") && !IsGiven(bundle, name))
                pieces.push_back(std::async(std::launch::async, [&] { return MakeFile(bundle, name); }));
        for (std::future<std::string>& piece : pieces) piece.get();
    }

    // Pictures and sounds take a moment to make, so they are kept until a source of the packer changes.
    void ForgetOutdated() const {
        const std::string maker = cache + "/maker.txt";
        if (Files::ReadAnywhere(maker) == PACKER_CHECKSUM) return;
        fs::remove_all(cache);
        Files::WriteAnywhere(maker, PACKER_CHECKSUM);
    }

    std::string MakeFile(const std::string& bundle, const std::string& file) const {
        const std::string name = file.substr(0, file.rfind('.'));
        const bool isMusic = bundle == "bgm" || bundle == "resources/BGM";
        const std::string score = isMusic ? prototypes.ScoreOf(name) : "";
        const std::string kept = cache + "/" + Crypt::EncodeMd5(bundle + "/" + file + score);
        if (std::optional<std::string> bytes = Files::ReadAnywhere(kept)) return std::move(*bytes);
        const std::string bytes = isMusic                  ? ToOgg(PlayScore(score))
                                  : file.ends_with(".png") ? MakeIcon(bundle, name)
                                  : file.ends_with(".wav") ? MakeSound(name)
                                                           : MakeSoundOgg(name);
        Files::WriteAnywhere(kept, bytes);
        return bytes;
    }

    const std::string folder;
    const std::string cache;
    Content& content;
    const Prototypes prototypes;
    std::map<std::string, Prototypes::Words> figures;      // by the name of the model
    std::map<std::string, float> clips;                    // seconds by animation
    std::set<std::pair<std::string, std::string>> wanted;  // bundle and file
};

}  // namespace

void AddStandIns(const std::string& contentFolder, const std::string& cacheFolder, Content& content) {
    StandInMaker(contentFolder, cacheFolder, content).Run();
}
