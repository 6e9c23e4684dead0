#include "engine/base/Enum.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

ENUM(eBattle, None = 0, Campaign, Arena = 4, Tower, Old = Campaign, Lost = -1)

TEST(Enum, GoesToTextAndBack) {
    EXPECT_EQ(ToText(eBattle::Tower), "Tower");
    EXPECT_EQ(ToText(eBattle::Old), "Campaign");
    EXPECT_EQ(ToText(static_cast<eBattle>(77)), "77");

    const std::pair<std::string_view, std::optional<eBattle>> cases[] = {
        {"Arena", eBattle::Arena},  {" aRENA ", eBattle::Arena},
        {"old", eBattle::Campaign}, {"-1", eBattle::Lost},
        {"5", eBattle::Tower},      {"77", static_cast<eBattle>(77)},
        {"Aren", std::nullopt},     {"", std::nullopt},
        {"5.0", std::nullopt},      {"campaign, Arena", eBattle::Tower},
        {"Arena,", std::nullopt},   {"1,4", std::nullopt},
    };
    for (auto& [text, member] : cases) EXPECT_EQ(ParseEnum<eBattle>(text), member) << text;
}

ENUM(eFolders, None = 0, Music = 1, Voice = 2, Effects = 4)
ENUM(eSide, Left, Centre, Right)

TEST(Enum, KnowsWhichNumbersItHas) {
    const EnumNames& battles = NamesOf(eBattle());
    EXPECT_TRUE(battles.Has(4) && battles.Has(-1));
    EXPECT_FALSE(battles.Has(3) || battles.Has(6));
    EXPECT_TRUE(NamesOf(eFolders()).Has(6)) << "two folders at once";
    EXPECT_FALSE(NamesOf(eFolders()).Has(8) || NamesOf(eFolders()).Has(-1));
    EXPECT_FALSE(NamesOf(eSide()).Has(3)) << "sides can't be added";
}

TEST(Enum, ListsItsMembersInTheirOrder) {
    std::string names;
    for (auto& [name, value] : NamesOf(eBattle()).Members()) names += std::string(name) + std::to_string(value) + " ";
    EXPECT_EQ(names, "None0 Campaign1 Arena4 Tower5 Old1 Lost-1 ");
}

}  // namespace
}  // namespace engine
