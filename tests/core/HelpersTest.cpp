#include <gtest/gtest.h>

#include <sstream>

#include "core/BuildInfo.h"
#include "core/FiniteStateMachine.h"
#include "core/Settings.h"
#include "core/util/CRCChecker.h"
#include "core/util/CSVReader.h"
#include "core/util/Crypt.h"
#include "core/util/Encryptor.h"
#include "core/util/ExtendMath.h"
#include "core/util/ExtendUtility.h"
#include "core/util/Helper_Device.h"
#include "core/util/Helper_Time.h"
#include "core/util/OrderedMap.h"
#include "core/util/TaviUtil.h"
#include "engine/Testing.h"
#include "engine/assets/DataAsset.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "net/ServerTime.h"
#include "ui/localize/LocalizeTypes.h"

TEST(OrderedMap, KeepsTheOrderWhenOneIsTakenOut) {
    OrderedMap<char, int32_t> map{{'c', 1}, {'a', 2}, {'b', 3}};
    EXPECT_FALSE(map.emplace('b', 4).second);
    EXPECT_EQ(map.erase(map.find('a')->first), 1u);  // by its own key
    EXPECT_EQ(map.erase('a'), 0u);
    map['d'] = 5;
    map['b'] = 6;
    std::string all;
    for (const auto& [key, value] : map) all += key + std::to_string(value);
    EXPECT_EQ(all, "c1b6d5");
    EXPECT_EQ(map.find('a'), map.end());
}

TEST(ExtendMath, ClampsRatiosAndPercentages) {
    EXPECT_EQ(ExtendMath::Clamp(5, 10, 0), 10);  // the lower bound goes first
    EXPECT_EQ(ExtendMath::Clamp(20, 10, 0), 0);
    EXPECT_TRUE(std::isnan(ExtendMath::Clamp01(NAN)));
    EXPECT_EQ(ExtendMath::GetRatio(15, 0, 10), 1.5f);
    EXPECT_EQ(ExtendMath::GetRatio(5, 10, 10), 0);
    EXPECT_EQ(ExtendMath::GetRatio(3, 0, 0), 0);
    EXPECT_EQ(ExtendMath::Percent(3, 2), 0);
    EXPECT_EQ(ExtendMath::Percent(2, 5), 200);
    EXPECT_EQ(ExtendMath::PercentClamp(2, 5), 100);
    EXPECT_EQ(ExtendMath::Lerp(0, 3, 0.5f), 1);
    EXPECT_EQ(ExtendMath::Lerp(0, -3, 0.5f), -1);
    EXPECT_EQ(ExtendMath::clerp(350, 10, 0.5f), 360);
    EXPECT_EQ(ExtendMath::ClampAngle(350, 10, 90), 10);
    EXPECT_EQ(ExtendMath::ClampAngle(45, 10, 90), 45);
}

TEST(ExtendMath, EveryEasingCurveRunsFromStartToEnd) {
    using Curve = float (*)(float, float, float);
    const std::pair<const char*, Curve> curves[] = {{"InQuad", ExtendMath::EaseInQuad},
                                                    {"OutQuad", ExtendMath::EaseOutQuad},
                                                    {"InOutQuad", ExtendMath::EaseInOutQuad},
                                                    {"InCubic", ExtendMath::EaseInCubic},
                                                    {"OutCubic", ExtendMath::EaseOutCubic},
                                                    {"InOutCubic", ExtendMath::EaseInOutCubic},
                                                    {"InQuart", ExtendMath::EaseInQuart},
                                                    {"OutQuart", ExtendMath::EaseOutQuart},
                                                    {"InOutQuart", ExtendMath::EaseInOutQuart},
                                                    {"InQuint", ExtendMath::EaseInQuint},
                                                    {"OutQuint", ExtendMath::EaseOutQuint},
                                                    {"InOutQuint", ExtendMath::EaseInOutQuint},
                                                    {"InSine", ExtendMath::EaseInSine},
                                                    {"OutSine", ExtendMath::EaseOutSine},
                                                    {"InOutSine", ExtendMath::EaseInOutSine},
                                                    {"InExpo", ExtendMath::EaseInExpo},
                                                    {"OutExpo", ExtendMath::EaseOutExpo},
                                                    {"InOutExpo", ExtendMath::EaseInOutExpo},
                                                    {"InCirc", ExtendMath::EaseInCirc},
                                                    {"OutCirc", ExtendMath::EaseOutCirc},
                                                    {"InOutCirc", ExtendMath::EaseInOutCirc},
                                                    {"InBounce", ExtendMath::EaseInBounce},
                                                    {"OutBounce", ExtendMath::EaseOutBounce},
                                                    {"InOutBounce", ExtendMath::EaseInOutBounce},
                                                    {"InBack", ExtendMath::EaseInBack},
                                                    {"OutBack", ExtendMath::EaseOutBack},
                                                    {"InOutBack", ExtendMath::EaseInOutBack},
                                                    {"InElastic", ExtendMath::EaseInElastic},
                                                    {"OutElastic", ExtendMath::EaseOutElastic},
                                                    {"InOutElastic", ExtendMath::EaseInOutElastic},
                                                    {"spring", ExtendMath::spring}};
    for (const auto& [name, curve] : curves) {
        EXPECT_NEAR(curve(2, 6, 0), 2, 0.005f) << name;
        EXPECT_NEAR(curve(2, 6, 1), 6, 0.005f) << name;
        if (std::string_view(name).starts_with("InOut") && curve != ExtendMath::EaseInOutElastic) {
            EXPECT_NEAR(curve(2, 6, 0.5f), 4, 0.001f) << name;
        }
    }
    EXPECT_EQ(ExtendMath::EaseInExpo(0, 1, 0), 0.0009765625f);
    EXPECT_EQ(ExtendMath::EaseInOutElastic(0, 1, 1), 1);
    EXPECT_EQ(ExtendMath::punch(3, 1), 0);
}

TEST(ExtendUtility, ParsesWithADefaultForWhatIsWrong) {
    const std::pair<const char*, int32_t> integers[] = {
        {" 12 ", 12}, {"+5", 5}, {"-7", -7}, {"", 9}, {"12a", 9}, {"2147483648", 9}, {"+-5", 9}, {"1 2", 9}};
    for (const auto& [text, value] : integers) EXPECT_EQ(ExtendUtility::ParseInt(text, 9), value) << text;
    const std::pair<const char*, float> floats[] = {{"0.5", 0.5f}, {" 2 ", 2}, {".25", 0.25f}, {"1e3", 1000},
                                                    {"1,5", 9},    {"nan", 9}, {"", 9}};
    for (const auto& [text, value] : floats) EXPECT_EQ(ExtendUtility::ParseFloat(text, 9), value) << text;
    EXPECT_EQ(ExtendUtility::ParseULong("-1", 3), 3u);
    EXPECT_FALSE(ExtendUtility::ConvertStringIntToBool("2", true));
    EXPECT_TRUE(ExtendUtility::ConvertStringIntToBool("", true));

    EXPECT_EQ(ExtendUtility::ParseEnum("Korean", LanguageType::Thai), LanguageType::Korean);
    for (const char* wrong : {"korean", "1", ""})
        EXPECT_EQ(ExtendUtility::ParseEnum(wrong, LanguageType::Thai), LanguageType::Thai) << wrong;
}

TEST(CSVReader, ReadsQuotedFieldsAndAllKindsOfLineBreaks) {
    const TestWorld world;
    const Ref<DataAsset> data = new DataAsset();
    data->bytes = "Key,Text,Text 2\r\n"
                  "a,\"one, two\", x \n\r"
                  ",,\n"
                  "b,\"\"\r"
                  "c,\",\"say \"\"hi\"\"\",4,5\n";
    const CSVReader::Rows rows = CSVReader::Read("test", data);
    ASSERT_EQ(rows->size(), 3u);
    EXPECT_EQ((*rows)[0], (CSVReader::Row{{"Key", "a"}, {"Text", "one, two"}, {"Text 2", " x "}}));
    EXPECT_EQ((*rows)[1], (CSVReader::Row{{"Key", "b"}, {"Text", ""}}));
    data->bytes = "Key,Text\n";
    EXPECT_TRUE(CSVReader::Read("test", data)->empty());
    EXPECT_FALSE(CSVReader::Read("test", nullptr));
    DestroyNow(data);
}

TEST(Helper_Time, KnowsTheCalendar) {
    const DateTime endOfYear(2018, 12, 31, 23, 59, 59);
    EXPECT_EQ(Helper_Time::GetNextDay(endOfYear), DateTime(2019, 1, 1));
    EXPECT_EQ(Helper_Time::GetNextHour(DateTime(2019, 3, 1, 10)), DateTime(2019, 3, 1, 11));
    EXPECT_EQ(Helper_Time::GetNextHourCycle(DateTime(2019, 3, 1, 5, 30), 2), DateTime(2019, 3, 1, 12));
    EXPECT_TRUE(Helper_Time::IsDiffMonth(DateTime(2019, 1, 31), DateTime(2019, 2, 1)));
    EXPECT_FALSE(Helper_Time::IsDiffMonth(DateTime(2019, 1, 1), DateTime(2019, 1, 31, 23, 59)));
    EXPECT_TRUE(Helper_Time::IsDiffMonth(endOfYear, DateTime(2019, 1, 1)));
    EXPECT_EQ(Helper_Time::DiffDays(DateTime(2019, 1, 1, 23, 59), DateTime(2019, 1, 2, 0, 1)), 1);
    EXPECT_EQ(Helper_Time::DiffMilliseconds(DateTime(0), DateTime(19'000)), 1);
    EXPECT_EQ(Helper_Time::Format_YYYY_MM_DD__HH_MM_SS(DateTime(2019, 1, 7, 0, 6, 23)),
              "2019_01_07__12_06_23");
    EXPECT_EQ(DateTime(2019, 1, 7).GetDayOfWeek(), DayOfWeek::Monday);
    EXPECT_EQ(DateTime(2000, 2, 29).AddDays(1).GetMonth(), 3);
    EXPECT_EQ(DateTime::FromUnixSeconds(0), DateTime(1970, 1, 1));
}

TEST(Helper_Time, PausesGoOnWhateverTheDeviceClockSays) {
    const TestWorld world;
    const int64_t tick = Helper_Time::GetCurTick();
    Testing::RunSeconds(1);
    EXPECT_NEAR(static_cast<double>(Helper_Time::GetTimerDiffMillseconds(tick)), 10'000, 300);
}

TEST(TaviUtil, HelpsWithNumbersAndLooksForTheLogMarkerOnce) {
    const TestWorld world;
    EXPECT_EQ(TaviUtil::GetCastingInt(2.9995f), 3);
    EXPECT_EQ(TaviUtil::GetCastingInt(2.998f), 2);
    EXPECT_EQ(TaviUtil::GetCastingInt(-2.5f), -2);
    EXPECT_EQ(TaviUtil::GetThousandCommaText(0), "0");
    EXPECT_EQ(TaviUtil::GetThousandCommaText(-1'234'567), "-1,234,567");
    EXPECT_TRUE(TaviUtil::VectorEquals({1, 2, 3}, {1, 2, 3.5f}, 0.5f));
    EXPECT_FALSE(TaviUtil::IsShowDebugLog());
    Files::Write("dfile.bin", "");
    EXPECT_FALSE(TaviUtil::IsShowDebugLog());
    Device::Get().model = "iPad4,8";
    EXPECT_EQ(Helper_Device::GetIOSModelName(), "iPad Mini 3");
}

TEST(Crypt, KeepsToTheCommonForms) {
    const TestWorld world;
    EXPECT_EQ(Crypt::EncodeMd5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    for (const char* text : {"", "a", "ab", "abc", "abcd"})
        EXPECT_EQ(Crypt::DecodeBase64(Crypt::EncodeBase64(text)), text);
    EXPECT_EQ(Crypt::EncodeBase64("ab"), "YWI=");
    EXPECT_EQ(CRCChecker::GetCRC("123456789"), ~0xcbf43926u);
    EXPECT_EQ(CRCChecker::GetCRC(""), CRCChecker::Crc32StartValue);

    Encryptor& encryptor = Encryptor::Instance();
    const std::string key = encryptor.CreateKey();
    EXPECT_EQ(encryptor.Encrypt(key, "secret"), "");  // not set up
    Device::Get().arguments = {"game", "--encryptorIv=0123456789abcdef", "--encryptorKey=fedcba9876543210"};
    const std::string hidden = encryptor.Encrypt(key, "secret");
    EXPECT_NE(hidden, "");
    EXPECT_EQ(encryptor.Decrypt(key, hidden), "secret");
    EXPECT_EQ(encryptor.FixedDecrypt(*encryptor.FixedEncrypt("text")), "text");
    EXPECT_FALSE(encryptor.Decrypt(key, "no whole block", 0));

    // Parts of the data, and none beyond its end.
    std::ostringstream stream;
    ASSERT_EQ(encryptor.Encrypt(key, stream, "a secret!", 2, 6), &stream);
    EXPECT_EQ(encryptor.Decrypt(key, "--" + stream.str(), 2), "secret");
    EXPECT_FALSE(encryptor.Encrypt(key, "secret", 2, 5));
    EXPECT_FALSE(encryptor.Encrypt(key, "secret", 7));
}

TEST(Settings, TheLastOfEqualOnesCounts) {
    const TestWorld world;
    Device::Get().arguments = {"game", "--storeUrl=first", "--cdnBaseUrl=http://host/Bundle",
                               "--storeUrl=last"};
    EXPECT_EQ(Settings::Get("storeUrl", "none"), "last");
    EXPECT_EQ(Settings::Get("couponUrl", "none"), "none");
    EXPECT_EQ(ReleaseInfo::cdnBaseUrl(), "http://host/Bundle/");
    Device::Get().arguments.push_back("--cdnBaseUrl=http://host/Bundle/");
    EXPECT_EQ(ReleaseInfo::cdnBaseUrl(), "http://host/Bundle/");
}

// ---- State machine ----

class Walker : public Component {
    DESCRIBED_COMPONENT
public:
    std::string log;
    FSMState<Walker>* onEnter = nullptr;  // where the next state to be entered goes on to
    FiniteStateMachine<Walker> machine;
};
DESCRIBE_COMPONENT(Walker, Component, FIELDS())

struct NamedState final : FSMState<Walker> {
    explicit NamedState(char name) : name(name) {}
    void Enter(Walker& owner) override {
        owner.log += name;
        if (FSMState<Walker>* next = std::exchange(owner.onEnter, nullptr)) owner.machine.ChangeState(next);
    }
    void Execute(Walker& owner, float) override { owner.log += '.'; }
    void Exit(Walker& owner) override { owner.log += static_cast<char>(std::tolower(name)); }
    const char name;
};

TEST(FiniteStateMachine, LeavesAndEntersInOrderAlsoFromInsideAState) {
    const TestWorld world;
    const Ref<Walker> walker = SceneObject::Create("Walker")->AddComponent<Walker>();
    NamedState a('A');
    NamedState b('B');
    NamedState c('C');
    FiniteStateMachine<Walker>& machine = walker->machine;
    EXPECT_FALSE(machine.ChangeState(&a));

    machine.Configure(walker, &a);
    EXPECT_EQ(machine.PreviousState, nullptr);
    machine.Update(1);
    machine.ChangeState(&a);
    walker->onEnter = &c;
    machine.ChangeState(&b);
    EXPECT_EQ(walker->log, "A.aAaBbC");
    EXPECT_EQ(machine.PreviousState, &b);
    machine.RevertToPreviousState();
    machine.ChangeState(nullptr);
    machine.Update(1);
    EXPECT_EQ(walker->log, "A.aAaBbCcBb");
}
