#include "engine/text/Format.h"

#include <gtest/gtest.h>

#include "engine/text/NumberSigns.h"
#include "engine/text/Utf.h"

using namespace engine;

DESCRIBED_ENUM(Weather, int32_t, Sunny, Rain)

TEST(Format, NumbersFollowTheirPicture) {
    const std::tuple<double, std::string, std::string> cases[] = {
        {0, "#,##0", "0"},
        {999, "#,##0", "999"},
        {1000, "#,##0", "1,000"},
        {-1234567, "#,##0", "-1,234,567"},
        {1234567, "N0", "1,234,567"},
        {1234.5, "##,###.00", "1,234.50"},
        {12000, "##,###", "12,000"},
        {0, "##,###", ""},
        {0, "##,###.00", ".00"},
        {4.99, "#.00", "4.99"},
        {0, "#.00", ".00"},
        {2.675, "0.00", "2.68"},
        {0.125, "0.00", "0.13"},
        {-0.125, "0.00", "-0.13"},
        {-0.001, "0.00", "0.00"},
        {1.5, "0.##", "1.5"},
        {2, "0.##", "2"},
        {1.005, "0.##", "1.01"},
        {0.5, "0.0#", "0.5"},
        {99.999, "0.00", "100.00"},
        {9.5, "N0", "10"},
        {1234.567, "N2", "1,234.57"},
        {3, "F1", "3.0"},
        {2.5, "f0", "3"},
        {7, "00", "07"},
        {123, "00", "123"},
        {5, "D2", "05"},
        {-5, "d2", "-05"},
        {12345, "000000", "012345"},
        {4321, "0 0 0 0 0 0", "0 0 4 3 2 1"},
        {12.5, "0.0%", "12.5%"},
        {1e15, "#,##0", "1,000,000,000,000,000"},
    };
    for (const auto& [value, format, text] : cases)
        EXPECT_EQ(FormatDouble(value, format), text) << value << " " << format;
}

TEST(Format, WholeNumbersKeepAllTheirDigits) {
    EXPECT_EQ(FormatNumber(UINT64_MAX, "N0"), "18,446,744,073,709,551,615");
    EXPECT_EQ(FormatNumber(INT64_MIN, "#,##0"), "-9,223,372,036,854,775,808");
    EXPECT_EQ(FormatNumber(255, "x"), "ff");
    EXPECT_EQ(FormatNumber(uint8_t{10}, "X2"), "0A");
    EXPECT_EQ(FormatNumber(-1, "x8"), "ffffffff");
}

TEST(Format, SomeWriteOtherSigns) {
    SetNumberSigns(',', ".");
    EXPECT_EQ(FormatText("{0:N0}, {1:0.00}, {1}", 1234567, 2.5), "1.234.567, 2,50, 2.5");
    SetNumberSigns(',', " ");
    EXPECT_EQ(FormatText("{0:N0}", 1234567), "1 234 567");
    SetNumberSigns('.', ",");
}

TEST(Format, FloatsShowTheDigitsThatCount) {
    const std::pair<float, std::string> cases[] = {
        {0.1f, "0.1"},
        {0.35f * 100, "35"},
        {1.0f / 3, "0.3333333"},
        {16777217.0f, "16777216"},
        {-2, "-2"},
        {0, "0"},
        {1e-7f, "1E-07"},
        {0.0001f, "0.0001"},
        {1e20f, "1E+20"},
        {INFINITY, "Infinity"},
    };
    for (const auto& [value, text] : cases) EXPECT_EQ(FormatNumber(value), text);
    EXPECT_EQ(FormatNumber(0.35f * 100, "G"), "35");
    EXPECT_EQ(FormatNumber(1.0f / 3, "G3"), "0.333");
    EXPECT_EQ(FormatNumber(1.0 / 3), "0.333333333333333");
}

TEST(Format, Dates) {
    const int64_t ticks = 636824847836543210;  // 2019-01-07 19:06:23
    EXPECT_EQ(FormatDate(ticks, "yyyy.MM.dd"), "2019.01.07");
    EXPECT_EQ(FormatDate(ticks, "yyyy_MM_dd__hh_mm_ss"), "2019_01_07__07_06_23");
    EXPECT_EQ(FormatDate(ticks, "yy/M/d HH:mm"), "19/1/7 19:06");
    EXPECT_EQ(FormatDate(0, "yyyy-MM-dd hh"), "0001-01-01 12");
}

TEST(Format, ValuesStandWhereTheTextAsksForThem) {
    EXPECT_EQ(FormatText("{1} {{{0:N0}}} {1}", 12345, std::string("a")), "a {12,345} a");
    EXPECT_EQ(FormatText("{0,2:D2}|{0,4}|{0,-3}|", 5), "05|   5|5  |");
    EXPECT_EQ(FormatText("{0} {1} {2} {3}", Weather::Rain, true, 1.5f, "x"), "Rain True 1.5 x");
    EXPECT_EQ(FormatText("{0}{1}", std::vector<std::string>{"a", "b"}), "ab");
    for (const char* text : {"{1}", "{", "a}b", "{x}", "{0:N0", "{-1}", "{0,}", "{}"})
        EXPECT_THROW(FormatText(text, 1), FormatError) << text;
}

TEST(Utf, CountsAndCutsInUtf16Units) {
    const std::string text = "a\xED\x95\x9C\xF0\x9F\x98\x80"
                             "b";  // one, one, two and one unit
    EXPECT_EQ(Utf16Length(text), 5u);
    EXPECT_EQ(Utf16Substring(text, 1, 1), "\xED\x95\x9C");
    EXPECT_EQ(Utf16Substring(text, 4), "b");
    EXPECT_EQ(Utf16Substring(text, 9), "");
    EXPECT_EQ(ToUtf8(ToUtf16(text)), text);
    EXPECT_EQ(ToLower("AB\xC3\x84 \xD0\x96 I1"), "ab\xC3\xA4 \xD0\xB6 i1");
    EXPECT_TRUE(ContainsUnitOf(text, {{0xD7B0, 0xF8FF}}));
    EXPECT_FALSE(ContainsUnitOf("a\xED\x95\x9C", {{0, 0x60}, {0xD7B0, 0xF8FF}}));
}

TEST(Utf, BytesThatAreNoCharacterCountOneEach) {
    for (const std::string& bad : {std::string("\xC0\x80"), std::string("\xED\xA0"), std::string("\xF8\x88"),
                                   std::string("\xE2\x82"), std::string("\x80\xBF")}) {
        EXPECT_FALSE(IsUtf8(bad));
        EXPECT_EQ(ToUtf16("a" + bad + "b"), u"a\uFFFD\uFFFDb");
    }
    EXPECT_TRUE(IsUtf8("\xF4\x8F\xBF\xBF"));
    EXPECT_FALSE(IsUtf8("\xF4\x90\x80\x80"));
}
