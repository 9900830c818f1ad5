#include "engine/world/Type.h"

#include <gtest/gtest.h>

using namespace engine;

DESCRIBED_ENUM(Grade, int16_t, None = -1, Normal, Elite = 5, Boss, Last = Boss)

struct Window {
    DESCRIBED_NESTED_ENUM(Kind, int32_t, shop, friend_)
};

struct Header {
    DESCRIBED_RECORD
    std::string cmd;
    uint8_t version = 1;
};
DESCRIBE(Header, cmd, version)

struct Order : Header {
    DESCRIBED_RECORD
    Grade grade = Grade::None;
    Shared<std::vector<Shared<Header>>> parts;
};
DESCRIBE_DERIVED(Order, Header, grade, parts)

TEST(Type, EnumMembersKeepTheirValuesAndNames) {
    EXPECT_EQ(EnumText(Grade::None), "None");
    EXPECT_EQ(EnumText(Grade::Normal), "Normal");
    EXPECT_EQ(EnumText(Grade::Last), "Boss");  // the first member with a value names it
    EXPECT_EQ(EnumText(static_cast<Grade>(77)), "77");
    EXPECT_EQ(TypeOf<Grade>().FindMember("elite", true)->value, 5);
    EXPECT_EQ(TypeOf<Grade>().FindMember("elite"), nullptr);
    EXPECT_EQ(EnumText(Window::Kind::friend_), "friend");
}

TEST(Type, FieldsOfABaseComeFirstAndReachTheirValues) {
    Order order;
    std::string names;
    for (const FieldInfo* field : TypeOf<Order>().AllFields()) names += std::string(field->name) + " ";
    EXPECT_EQ(names, "cmd version grade parts ");

    const FieldInfo* grade = TypeOf<Order>().FindField("grade");
    WriteInteger(grade->type(), grade->In(&order), 5);
    EXPECT_EQ(order.grade, Grade::Elite);
    WriteInteger(grade->type(), grade->In(&order), -1);
    EXPECT_EQ(ReadInteger(grade->type(), grade->In(&order)), -1);
}

TEST(Type, AnEmptyListDiffersFromNone) {
    Order order;
    const FieldInfo* field = TypeOf<Order>().FindField("parts");
    const TypeInfo& pointer = field->type();
    EXPECT_EQ(pointer.pointer.get(field->In(&order)), nullptr);

    void* list = pointer.pointer.make(field->In(&order));
    ASSERT_TRUE(order.parts);
    EXPECT_TRUE(order.parts->empty());

    const TypeInfo& listType = pointer.element();
    listType.element().pointer.make(listType.list.append(list));
    EXPECT_EQ((*order.parts)[0]->version, 1);
}
