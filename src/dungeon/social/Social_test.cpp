#include "core/json/JSON.h"
#include "dungeon/social/ChatData.h"
#include "dungeon/social/DynamicEvents.h"
#include "dungeon/social/FriendsListHandler.h"
#include "dungeon/social/OverworldManager.h"
#include "dungeon/social/PartyManager.h"
#include "dungeon/social/PrizeManager.h"
#include "dungeon/social/SocialManager.h"
#include "platform/testing/PlatformTest.h"

namespace QZ::Lumox {
namespace {

TEST(ChatDataTest, KeepsSeparatorsInTheMessage) {
    const GlobalChatData line("12|Bo|hi|there");
    EXPECT_EQ(line.FromUserid, Id(12));
    EXPECT_EQ(line.FromName, "Bo");
    EXPECT_EQ(line.Message, "hi|there");
}

}  // namespace
}  // namespace QZ::Lumox
