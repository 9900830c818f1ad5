/*
 * Turns the JSON text of the script into shared entries and files each under its trigger and its
 * id. LoadJsonTutorialData hands each element to ReadEntry, which returns null for one to leave
 * out and otherwise builds it with the help of the three dictionary readers. These rest on
 * PairsOf, which drops empty values before a name is looked at. The maps belong to the caller, and
 * a throw leaves them partly filled.
 */
#include "story/tutorial/TutorialDataLoader.h"

#include <algorithm>
#include <stdexcept>

#include "assets/ResExtension.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "core/util/ExtendUtility.h"
#include "engine/assets/DataAsset.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/text/Json.h"
#include "story/tutorial/Helper_Tutorial.h"

namespace {

// Those with a value. A key that stands twice keeps its first place and its last value.
TutorialData::Conditions<std::string> PairsOf(const JsonNode& record) {
    TutorialData::Conditions<std::string> pairs;
    if (record.GetKind() != JsonNode::Kind::Record) return pairs;
    for (size_t i = 0; i < record.Count(); ++i) {
        // The value is looked up by key and not by place, so both places of a doubled key give the
        // same pair and the second is dropped: "A":"1", "B":"2", "A":"3" becomes A with 3, then B
        // with 2.
        const std::pair pair(record.KeyAt(i), record[record.KeyAt(i)].Text());
        if (!pair.second.empty() && std::ranges::count(pairs, pair) == 0) pairs.push_back(pair);
    }
    return pairs;
}

template <class Kind>
TutorialData::Conditions<Kind> ReadConditions(const JsonNode& record, Kind (*kindOf)(std::string_view)) {
    TutorialData::Conditions<Kind> conditions;
    for (const auto& [name, value] : PairsOf(record)) {
        // Kinds are compared, not names, so two different unknown names, which both become None,
        // throw as well.
        if (std::ranges::count(conditions, kindOf(name), &std::pair<Kind, std::string>::first) != 0)
            throw std::runtime_error("a tutorial has a second condition of the kind of \"" + name + "\"");
        conditions.emplace_back(kindOf(name), value);
    }
    return conditions;
}

Shared<TutorialData> ReadEntry(const JsonNode& node) {
    if (!node["TutorialActive"].Bool()) return nullptr;
    const TutorialTriggerType trigger = Helper_Tutorial::StringToTriggerType(node["TriggerType"].Text());
    if (!Helper_Tutorial::IsValidTriggerType(trigger)) {
        if (Log::IsDebugBuild())
            Log::Error(FormatText("invalid trigger type. [{0}]", node["TriggerType"].Text()));
        return nullptr;
    }
    // A missing id becomes -1 and the entry is left out, while an id that is no number is read as
    // 0.
    const int32_t id = node["ID"] ? ExtendUtility::TryParseInt(node["ID"].Text(), 0) : -1;
    if (id < 0) return nullptr;
    // The initialisers must follow the order of the fields in TutorialData. IsFinished is not
    // among them and starts as false; the storage sets it later.
    return MakeShared<TutorialData>(TutorialData{
        .triggerType = trigger,
        .ID = id,
        .IsStartComplete = node["TutorialStartComplete"].Bool(),
        .TutorialSkip = node["TutorialSkip"].Bool(),
        .SkipSave = node["SkipSave"].Bool(),
        .RequireType = TutorialDataLoader::getRequireDictionary(node["RequireType"]),
        .ForceCompleteType = TutorialDataLoader::getForceCompleteDictionary(node["ForceCompleteType"]),
        .taskList = TutorialDataLoader::getEventDictionary(node["EventType"])});
}

}  // namespace

std::string TutorialDataLoader::ReadScript() {
    const Ref<DataAsset> script = AssetBundleMgr::Instance()->LoadAsset<DataAsset>(
        AssetBundleType::TutorialData, "TutorialData", {ResExtension::TUTORIAL_DATA});
    if (!script) throw std::runtime_error("there is no tutorial script");
    return script->bytes;
}

void TutorialDataLoader::LoadJsonTutorialData(std::string_view script,
                                              TutorialDataStorage::ByTrigger& byTrigger,
                                              TutorialDataStorage::ByID& byID) {
    const JsonNode root = JsonNode::Parse(script);
    for (const JsonNode& element : root["TutorialDataList"].Children()) {
        const Shared<TutorialData> data = ReadEntry(element["TutorialData"]);
        if (!data) continue;
        byTrigger[data->triggerType].push_back(data);
        if (!byID.emplace(data->ID, data).second)
            throw std::runtime_error(FormatText("two tutorials have the id {0}", data->ID));
    }
}

TutorialData::Conditions<TutorialRequireType> TutorialDataLoader::getRequireDictionary(const JsonNode& node) {
    return ReadConditions(node, &Helper_Tutorial::StringToRequireType);
}

TutorialData::Conditions<TutorialForceCompleteType> TutorialDataLoader::getForceCompleteDictionary(
    const JsonNode& node) {
    return ReadConditions(node, &Helper_Tutorial::StringToForceCompleteType);
}

std::vector<Shared<BaseTutorialTask>> TutorialDataLoader::getEventDictionary(const JsonNode& node) {
    std::vector<Shared<BaseTutorialTask>> tasks;
    for (const JsonNode& element : node.Children()) {
        if (element.GetKind() != JsonNode::Kind::Record)
            throw std::runtime_error("a tutorial's task is not an object");
        // The order of the tasks comes from the array first and from the keys of each object
        // second. A kind that is needed twice must stand in two elements, since a doubled key
        // within one collapses. A pair for which no task is created is passed over silently.
        for (const auto& [name, value] : PairsOf(element))
            if (const auto task = Helper_Tutorial::CreateTask(Helper_Tutorial::StringToTaskType(name), value))
                tasks.push_back(task);
    }
    return tasks;
}
