#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/text/Format.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/TutorialMgr.h"
#include "story/tutorial/tasks/BaseTutorialTask.h"

namespace {

std::string ScriptOf(const std::vector<std::string>& entries) {
    std::string list;
    for (const std::string& fields : entries)
        list += (list.empty() ? "" : ",") + ("{\"TutorialData\":{" + fields + "}}");
    return "{\"TutorialDataList\":[" + list + "]}";
}

std::string Entry(int32_t id, const std::string& more = {}) {
    return R"("TutorialActive":true,"TriggerType":"Login","ID":)" + std::to_string(id) +
           (more.empty() ? "" : ",") + more;
}

// What was kept of a script of one entry.
std::string Read(const std::string& fields) {
    TutorialDataStorage storage;
    storage.Init(ScriptOf({fields}));
    if (storage._sortedTotalDic.empty()) return "dropped";
    const TutorialData& data = *storage._sortedTotalDic.begin()->second;
    std::string text = FormatText("{0}{1}{2}{3}", data.ID, data.TutorialSkip ? " skip" : "",
                                  data.SkipSave ? " unsaved" : "", data.IsStartComplete ? " early" : "");
    for (const auto& [kind, value] : data.RequireType) text += FormatText(" {0}={1}", kind, value);
    for (const auto& [kind, value] : data.ForceCompleteType) text += FormatText(" !{0}={1}", kind, value);
    for (const auto& task : data.taskList)
        text += FormatText(" {0}({1}|{2})", task->taskType, task->value, task->param1);
    return text;
}

TEST(TutorialScriptTest, EntriesAreReadLeniently) {
    const TestWorld world;
    const std::pair<std::string, const char*> cases[] = {
        {R"("TutorialActive":"yes","TriggerType":"Login","ID":" 7 ")", "7"},
        {R"("TutorialActive":"FALSE","TriggerType":"Login","ID":7)", "dropped"},
        {R"("TriggerType":"Login","ID":7)", "dropped"},
        {R"("TutorialActive":1,"TriggerType":"login","ID":7)", "dropped"},
        {R"("TutorialActive":1,"TriggerType":"End","ID":7)", "dropped"},
        {R"("TutorialActive":1,"TriggerType":"Login")", "dropped"},
        {R"("TutorialActive":1,"TriggerType":"Login","ID":"12abc")", "0"},
        {Entry(-1), "dropped"},
        {Entry(1, R"("TutorialSkip":"TRUE","SkipSave":"","TutorialStartComplete":true)"), "1 skip early"},
        {Entry(1, R"("RequireType":{"Gold":5,"Login":"","Energy":[1],"Nonsense":1,"Gold":"6"})"),
         "1 Gold=6 None=1"},
        {Entry(1, R"("ForceCompleteType":{"CompleteTutorial":3})"), "1 !CompleteTutorial=3"},
        {Entry(
             1,
             R"("EventType":[{"Pause":""},{"OpenMessageBox":1,"Dance":1},{"ShowDialog":5,"Drag":"a/b/c"},{"Resume":"x"}])"),
         "1 ShowDialog(5|) Drag(a|b) Resume(|)"},
    };
    for (const auto& [fields, expected] : cases) EXPECT_EQ(Read(fields), expected) << fields;
}

TEST(TutorialScriptTest, AFaultyScriptIsRefused) {
    const TestWorld world;
    for (const std::string& script :
         {std::string("{"), ScriptOf({Entry(1), Entry(1)}), ScriptOf({Entry(1, R"("EventType":["Pause"])")}),
          ScriptOf({Entry(1, R"("RequireType":{"This":1,"That":1})")})})
        EXPECT_ANY_THROW(TutorialDataStorage().Init(script)) << script;
    EXPECT_NO_THROW(TutorialDataStorage().Init("{}"));
}

TEST(TutorialScriptTest, TheLastBeginnersTutorialCompletesTheFirstOnesUnlessTheServerTellsIt) {
    const TestWorld world;
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    TutorialDataStorage& storage = tutorials->_storage;
    storage.Init(ScriptOf({Entry(59), Entry(11), Entry(111)}));
    EXPECT_EQ(storage.totalDic().at(TutorialTriggerType::Login).front()->ID, 59);
    EXPECT_EQ(storage.remainDic().at(TutorialTriggerType::Login).front()->ID, 11);
    tutorials->InitCompletedTutorialList({99, 111});
    EXPECT_FALSE(tutorials->IsCompletedTutorial(11));
    EXPECT_EQ(storage.NextTutorialID(404), 11);
    EXPECT_EQ(storage.NextTutorialID(111), -1);

    tutorials->InitCompletedTutorialList({});  // 111 is to do again
    tutorials->AddCompleteTutorialID(99, false);
    EXPECT_EQ(storage.GetCompleteTutorials(), (std::vector{99, 11, 59}));
    EXPECT_EQ(storage.remainTutorialCount(), 1);
    EXPECT_EQ(storage.NextTutorialID(59), 111);
    EXPECT_FALSE(storage.Complete(99) || storage.Complete(-1));
}

}  // namespace
