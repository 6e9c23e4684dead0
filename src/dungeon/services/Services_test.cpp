/*
 * Runs the managers and request classes of the dungeon against a practice server, frame by frame,
 * and checks what they leave in the character and profile records. A test starts a request, runs
 * frames until the answer or an idle server, and then looks at the records, the requests that
 * arrived and the errors that were logged. Replies set with game.Answer or game.Fail must be in
 * place before the request that shall get them. The last part needs no server: it checks the byte
 * layout of the socket data, its type codes and the split of an enemy.
 */
#include "characters/data/GlobalBalanceData.h"
#include "core/bytes/BitStream.h"
#include "core/bytes/SecurePrefs.h"
#include "core/json/Dot.h"
#include "core/json/JSON.h"
#include "dungeon/hud/modal/UIModalWindow.h"
#include "dungeon/items/ItemInstance.h"
#include "dungeon/items/SpiritInstance.h"
#include "dungeon/records/CharacterManager.h"
#include "dungeon/records/DungeonGroupModel.h"
#include "dungeon/records/ProfileManager.h"
#include "dungeon/services/CharacterNotificationManager.h"
#include "dungeon/services/EquipmentAPI.h"
#include "dungeon/services/LevelManager.h"
#include "dungeon/services/PlayerManager.h"
#include "dungeon/services/SpiritsAPI.h"
#include "realtime/replication/Serializable.h"
#include "realtime/session/Player.h"
#include "service/Hub.h"
#include "service/login/LoginManager.h"
#include "shell/events/CharacterEvents.h"
#include "shell/events/EventManager.h"
#include "ui/testing/GameTest.h"

namespace QZ::Lumox {

using game::CharacterManager, game::CharacterRecord;
using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

class Services : public game::GameTest {
protected:
    Services() : GameTest(AllManagers()) { AddAssetFolder("src/dungeon/testdata"); }

    // For requests whose callback the test doesn't wait for. Without it, the checks would run
    // before the reply has changed the records.
    static void Settle() { RunFramesUntil(practice::GameServer::IsIdle); }
    /// What a request answered.
    eResponseCode Wait(const Action<Action<eResponseCode>>& request) {
        // Starts empty, so that an answer of any code ends the wait. If the frames run out without
        // one, the result is Unknown.
        std::optional<eResponseCode> answer;
        request([&](eResponseCode code) { answer = code; });
        RunFramesUntil([&] { return answer.has_value(); });
        return answer.value_or(eResponseCode::Unknown);
    }
    /// Also waits for the scores that are reported when a character was loaded.
    eResponseCode Open(int32_t id) {
        const eResponseCode code = Wait([&](auto done) { characters.OpenCharacter(id, true, done); });
        Settle();
        return code;
    }
    // Needs a character that was opened or set before, as it dereferences the pointer unchecked.
    CharacterRecord& Current() { return *characters.CurrentCharacter(); }
    /// The only request since the last call.
    practice::ApiRequest TakeRequest() {
        // A request from the last call may still be on its way, so the server has to become idle
        // before its list is taken.
        Settle();
        const auto requests = game.TakeRequests();
        // EXPECT_EQ lets the test go on after a failure, so the return must cope with an empty
        // list. The caller then compares an empty request and fails there too.
        EXPECT_EQ(requests.size(), 1u);
        return requests.empty() ? practice::ApiRequest() : requests[0];
    }

    /// Waits for a window, and presses its button.
    void AnswerQuestion(void (game::UIModalWindow::*button)()) {
        // The reference turns false once the window is gone, which the last wait relies on. It
        // must also be the top of the stack before its button is pressed.
        Ref<game::UIModalWindow> window;
        RunFramesUntil([&] {
            window = ui.GetSceneObject().GetBelow<game::UIModalWindow>(Search::All);
            return window && stack.IsTop(*window);
        });
        // Drops what was sent before the window appeared. A TakeRequest after this call thus
        // counts just what the button has caused.
        game.TakeRequests();
        ((*window).*button)();
        RunFramesUntil([&] { return !window; });
    }

    CharacterManager& characters = CharacterManager::Instance();
};

class Characters : public Services {};

TEST_F(Characters, AreListedCreatedAndDeleted) {
    int lists = 0;
    // Counts the loaded events. Two calls of GetAllCharacters below must lead to one event,
    // because the second comes while the first is still waiting and its callback isn't called.
    game::EventManager::AddListener<game::OnCharacterLoadedEvent>([&](auto&) { ++lists; });
    EXPECT_EQ(Wait([&](auto done) {
                  characters.GetAllCharacters(done);
                  characters.GetAllCharacters([](auto) { FAIL() << "the list is on its way already"; });
              }),
              eResponseCode::Success);
    EXPECT_THAT(characters.GetCharacterIdList(), ElementsAre(7, 8));
    EXPECT_EQ(lists, 1);

    CharacterRecord* made = nullptr;
    Wait([&](auto done) {
        // The reply comes after the outer lambda has returned, so done is copied. The pointer made
        // belongs to the test body, which outlives the request, and can be captured by reference.
        characters.CreateCharacter({}, {{"name", "Odo"}}, [&made, done](eResponseCode code, CharacterRecord* record) {
            made = record;
            done(code);
        });
    });
    // Stops the test here, since the next lines dereference the record.
    ASSERT_TRUE(made);
    EXPECT_EQ(made->GeneralRecord.name, "Odo");
    EXPECT_EQ(Wait([&](auto done) { characters.DeleteCharacter(made->Id, done); }), eResponseCode::Success);
    // An unknown id is refused and leaves the list alone: with the new character deleted, 7 and 8
    // remain.
    EXPECT_EQ(Wait([&](auto done) { characters.DeleteCharacter(99, done); }), eResponseCode::CharacterNotFound);
    EXPECT_THAT(characters.GetCharacterIdList(), ElementsAre(7, 8));
}

TEST_F(Characters, OpeningOneThatTheServerDoesNotSendKeepsTheCurrentOne) {
    EXPECT_EQ(Open(7), eResponseCode::Success);
    // Kept to compare addresses: opening 7 again must give the same object, not an equal one.
    CharacterRecord* bram = &Current();
    EXPECT_EQ(game::CurrentCharacterRecord()->GetLevel(), 3);
    EXPECT_EQ(Open(7), eResponseCode::Success);
    EXPECT_EQ(&Current(), bram);
    EXPECT_EQ(Open(99), eResponseCode::CharacterNotFound);
    // A reply without any character data. The answer is then Unknown, an error is logged, and the
    // current record must be back in the state Loaded, not stuck in the middle of loading.
    game.Answer("/character/open", Table());
    EXPECT_EQ(Open(8), eResponseCode::Unknown);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("the current one stays")));
    EXPECT_EQ(&Current(), bram);
    EXPECT_EQ(bram->LoadState, game::LoadStateType::Loaded);
}

// The notes with "c" 8 must not touch character 7, so its gold stays at 300 and its 3 spirits
// remain. The third names 7 but brings no "r", so both items stay. Of the last two, the first sets
// the gold to 250, and the second, which names no character, empties the items of the current one.
TEST_F(Characters, ChangesByTheServerReachOnlyTheOneTheyAreFor) {
    Open(7);
    auto& notifications = CharacterNotificationManager::Instance();
    notifications.Async("1", Table{{"c", 8}, {"o", 300}, {"n", 1}});
    notifications.Async("2", Table{{"c", 8}, {"r", Table()}});
    notifications.Async("3", Table{{"c", 7}});
    EXPECT_EQ(Current().LumoxCharacterData->Gold(), 300);
    EXPECT_EQ(Current().SpiritsRecord.spirits.size(), 3u);
    EXPECT_EQ(Current().EquipmentRecord.items.size(), 2u);
    notifications.Async("1", Table{{"c", 7}, {"o", 300}, {"n", 250}});
    notifications.Async("3", Table{{"r", Table()}});
    EXPECT_EQ(Current().LumoxCharacterData->Gold(), 250);
    EXPECT_THAT(Current().EquipmentRecord.items, IsEmpty());
}

TEST_F(Characters, AFailedSaveIsTriedAgainIfThePlayerWants) {
    Open(7);
    // The failure holds for the second try as well, which is why a second question follows the
    // first.
    game.Fail("/character/update", "1");
    std::optional<eResponseCode> answer;
    characters.UpdateCharacterRetry(Current(), true, [&](eResponseCode code) { answer = code; });
    AnswerQuestion(&game::UIModalWindow::OnConfirm);
    EXPECT_EQ(TakeRequest().path, "/character/update");
    // While the second question is open, the caller has heard nothing. Refusing it hands over the
    // code of the failed save.
    EXPECT_FALSE(answer);
    AnswerQuestion(&game::UIModalWindow::OnRefuse);
    EXPECT_EQ(answer, eResponseCode::InsufficientStamina);
}

TEST_F(Characters, NobodyIsAskedAboutASaveThatTheEndOfTheSessionCutsOff) {
    Open(7);
    characters.UpdateCharacterRetry(Current(), false, [](eResponseCode) { FAIL(); });
    // Cuts the request off before its reply is handled. The frames after it give a late question
    // the time to show up, and the callback must not run either.
    Hub::Instance().Disconnect(true);
    RunFrames(5, 0.1f);
    EXPECT_FALSE(ui.GetSceneObject().GetBelow<game::UIModalWindow>(Search::All));
}

TEST_F(Characters, TheNextPlayerFindsNothingOfTheLast) {
    Open(7);
    // Set to a value other than the default of 5, so that the check below proves the reset.
    game::SecureCharacterRecordEntrySpirits::NumSpiritSlots() = 3;
    ResetAccountGlobals();
    EXPECT_FALSE(game::CurrentCharacterRecord());
    // Asks for the instance anew instead of using the member, whose reference was taken before the
    // reset.
    EXPECT_FALSE(CharacterManager::Instance().CurrentCharacter());
    EXPECT_EQ(game::SecureCharacterRecordEntrySpirits::NumSpiritSlots(), 5);
    EXPECT_EQ(game::ProfileManager::Instance().MaxCharacterSlots(), 0);
}

TEST_F(Characters, StaminaReturnsWithTime) {
    game::GlobalBalanceData::Instance().regenInterval = 60;
    CharacterData data(JSON::Parse(R"({"characterId": 1, "stats": {"stamina": {"max": 10, "current": 4.5}}})"));
    // Moves the last tick 90 seconds into the past. At one point per 60 seconds that adds 1.5 to
    // 4.5, which gives 6 of 10, or 0.6.
    data.LastStaminaTick -= 90;
    EXPECT_EQ(data.Stamina(), 6);
    EXPECT_FLOAT_EQ(data.NormalizedStamina(), 0.6f);
    // Far more time than is needed to fill up, so the value must stop at the maximum of 10.
    data.LastStaminaTick -= 1'000'000;
    EXPECT_EQ(data.Stamina(), 10);
    // Without stamina in the data there is no maximum to divide by, and the share must be 0.
    EXPECT_EQ(CharacterData(JSON::Parse(R"({"characterId": 1})")).NormalizedStamina(), 0);
}

TEST_F(Characters, StaminaCostsHardCurrency) {
    Open(7);
    EXPECT_EQ(Wait([&](auto done) { characters.RefillStamina(done); }), eResponseCode::Success);
    EXPECT_EQ(Current().LumoxCharacterData->Stamina(), 20);
    EXPECT_EQ(game::ProfileManager::Instance().HardCurrency(), 480);
    // A reply without it leaves the balance.
    game.Answer("/character/revive", Table());
    EXPECT_EQ(Wait([&](auto done) { characters.Revive(done); }), eResponseCode::Success);
    EXPECT_EQ(game::ProfileManager::Instance().HardCurrency(), 480);
    // With no current character, Revive still calls back, with CharacterNotFound, so callers
    // needn't check first.
    characters.ResetCurrentCharacter();
    EXPECT_EQ(Wait([&](auto done) { characters.Revive(done); }), eResponseCode::CharacterNotFound);
}

TEST_F(Services, OnlyChangedRecordsAreSaved) {
    Open(7);
    // Drops the requests from opening the character, so that the empty list below speaks for the
    // two updates alone.
    game.TakeRequests();
    auto& equipment = Current().EquipmentRecord;
    equipment.Update();
    Current().SpiritsRecord.Update();
    Settle();
    EXPECT_THAT(game.TakeRequests(), IsEmpty());
    // Changes the first slot, which arrives as "chest" in the saved record.
    equipment.equipmentIDs[0] = 502;
    equipment.Update();
    const practice::ApiRequest saved = TakeRequest();
    EXPECT_EQ(saved.path, "/equipment/update");
    EXPECT_EQ(Dot::Integer("record.chest", saved.data, 0), 502);
    // The change has been sent already, so this update sends nothing. ForceUpdate sends regardless
    // of changes, and TakeRequest must therefore see exactly one request.
    equipment.Update();
    equipment.ForceUpdate();
    EXPECT_EQ(TakeRequest().path, "/equipment/forceUpdate");
}

TEST_F(Services, RepliesBelongToTheCharacterThatAsked) {
    Wait([&](auto done) { characters.GetAllCharacters(done); });
    // Built by hand from the preview, so that the test holds the record itself and can look at it
    // after another one has become current.
    const auto bram = std::make_shared<CharacterRecord>(characters.GetCharacterRecordPreview(7)->LumoxCharacterData);
    characters.SetCurrentCharacter(bram);
    EquipmentAPI api;
    int32_t gold = 0;
    api.Sell(7, {bram->EquipmentRecord.items[1]}, [&](eResponseCode, int32_t value) { gold = value; });
    // Swaps the current character while the sale is under way. The reply must still take the item
    // from bram, leaving 1 of 2, and not touch the new record.
    characters.SetCurrentCharacter(std::make_shared<CharacterRecord>());
    Settle();
    EXPECT_EQ(gold, 325);
    EXPECT_EQ(bram->EquipmentRecord.items.size(), 1u);
    // Character 7 is no longer current, so the call logs an error and returns without calling
    // back.
    api.Sell(7, {}, [](auto, auto) { FAIL() << "another character is played"; });
    EXPECT_THAT(TakeErrors(), ElementsAre("Cannot sell items on a character you are not currently playing"));
}

TEST_F(Services, SpiritsGrowByOthers) {
    Open(7);
    // A copy, because the power-up replaces the list in the record. Of the 3 spirits one is used
    // up, so 2 must be left.
    const auto spirits = Current().SpiritsRecord.spirits;
    SpiritsAPI api;
    SpiritsAPI::Spirit grown;
    api.PowerUp(7, spirits[0], {spirits[1]}, [&](eResponseCode, const auto& spirit, int32_t) { grown = spirit; });
    Settle();
    ASSERT_TRUE(grown);
    EXPECT_EQ(grown->Level, 2);
    EXPECT_EQ(Current().SpiritsRecord.spirits.size(), spirits.size() - 1);

    int32_t slots = 0;
    api.BuySlots(7, [&](eResponseCode, int32_t count, int32_t) { slots = count; });
    Settle();
    // The new count must reach both the callback and the record.
    EXPECT_EQ(slots, 25);
    EXPECT_EQ(Current().SpiritsRecord.maxSpirits, 25);
}

class Runs : public Services {
protected:
    const game::DungeonModel& cellar = *game::DungeonGroupCatalog::GetDungeonModel(1, 2);

    /// The sockets that the server sent, and the level.
    std::pair<std::shared_ptr<SocketDataSet>, int32_t> Start() {
        std::optional<std::pair<std::shared_ptr<SocketDataSet>, int32_t>> result;
        // The request takes the character's id from this attribute, not from the current
        // character. The first test below finds the 7 again under "characters.0.characterId".
        const auto player = std::make_shared<Player>(Id(1), 1);
        player->Attributes.Set("CharacterId", 7);
        LevelManager::Instance().GetSocketInfo(
            cellar, {player}, [&](auto&, int32_t level, const auto& set) { result.emplace(set, level); });
        RunFramesUntil([&] { return result.has_value(); });
        // Needs an answer. A failed request gives one too, with a null set, which the test of
        // replies without a level uses.
        return *result;
    }
};

TEST_F(Runs, BeginWithWhatTheServerHasPutIntoTheLevel) {
    Open(7);
    game.TakeRequests();
    const auto [set, level] = Start();
    const practice::ApiRequest request = TakeRequest();
    EXPECT_EQ(Dot::Integer("characters.0.characterId", request.data, 0), 7);
    EXPECT_EQ(Dot::Integer("dungeonId", request.data, 0), 2);
    EXPECT_EQ(level, 3);
    const SocketData& socket = set->socketData.at(0);
    // Drops are keyed by the user id as text. Player "1" has one here, while "2" has no entry and
    // gets an empty list. The at() calls throw if the reply was read incompletely.
    EXPECT_EQ(socket.Spawners.at(0).SpawnedCharacters.at(1).GetDropsForPlayer("1").at(0).AffixIds, std::vector{1});
    EXPECT_THAT(socket.Lootables.at(0).GetDropsForPlayer("2"), IsEmpty());
}

TEST_F(Runs, FailIfTheReplyHasNoLevel) {
    Open(7);
    // Three ways to lack a level: no manifest, a manifest without the number, and a number that no
    // int32_t can hold. Each must log an error and give a null set.
    for (const char* reply : {"{}", R"({"levelManifest": {}})", R"({"levelManifest": {"dungeonLevel": 1e300}})"}) {
        game.Answer("/level/get", Dot::Object("", JSON::Parse(reply)));
        EXPECT_FALSE(Start().first) << reply;
        EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("has no level"))) << reply;
    }
}

TEST_F(Runs, BringGoldLootAndTheNextDungeon) {
    Open(7);
    const auto loot = std::make_shared<game::ItemInstance>(103, 1, game::eItemRarity::Common);
    const auto complete = [&](auto done) {
        LevelManager::Instance().Complete(cellar, {}, {}, {}, {loot}, 135, 340, done);
    };
    EXPECT_EQ(Wait(complete), eResponseCode::Success);
    // The record ends up with 340 gold and 135 experience, the same numbers that were passed to
    // Complete.
    EXPECT_EQ(Current().LumoxCharacterData->Gold(), 340);
    EXPECT_EQ(Current().GeneralRecord.xp, 135);
    EXPECT_TRUE(cellar.IsCompleted());
    // The same run is now refused. The code goes to the callback and to the log, and the gold
    // stays at 340.
    game.Fail("/level/complete", "21");
    EXPECT_EQ(Wait(complete), eResponseCode::GoldCheatDetected);
    EXPECT_THAT(TakeErrors(), ElementsAre("Failed to complete level: GoldCheatDetected"));
    EXPECT_EQ(Current().LumoxCharacterData->Gold(), 340);
}

TEST_F(Runs, ThatTheServerDoubtsAreReportedWhenThePlayerHasReadIt) {
    Open(7);
    game.Answer("/level/complete", Table{{"cheatStatus", "21"}, {"gold", 310}});
    std::optional<eResponseCode> answer;
    LevelManager::Instance().Complete(cellar, {}, {}, {}, {}, 0, 0, [&](eResponseCode code) { answer = code; });
    // Waits for the gold and not for the answer, because the answer is held back until the player
    // closes the window. The record has taken the server's 310 by then.
    RunFramesUntil([&] { return Current().LumoxCharacterData->Gold() == 310; });
    EXPECT_FALSE(answer);
    AnswerQuestion(&game::UIModalWindow::OnConfirm);
    EXPECT_EQ(answer, eResponseCode::GoldCheatDetected);
    EXPECT_EQ(Current().EquipmentRecord.items.size(), 2u);
}

TEST(SocketDataTest, KeepsTheOrderOfItsFieldsOnTheWire) {
    SocketData::DropData drop{.ItemId = 5, .Rarity = 2, .ItemLevel = 9, .AffixIds = {4}};
    BitStream bytes(64);
    bytes.Serialize(drop);
    BitStream values(std::string(bytes.Slice().ToArraySegment()));
    // The fields in wire order: item 5, level 9, rarity 2, no spirit, no gold, then one affix with
    // the id 4. The level goes before the rarity, unlike in the declaration, so sorting the calls
    // in Serialize to match it would break this test.
    for (const int32_t expected : {5, 9, 2, 0, 0, 1, 4}) {
        int32_t value = 0;
        values.Serialize(value);
        EXPECT_EQ(value, expected);
    }
}

TEST(SocketDataTest, TravelsAndRefusesCountsBeyondTheMessage) {
    SocketDataSet set{.socketData = {SocketData()}, .HostInstanceId = "run"};
    SocketData& socket = set.socketData[0];
    socket.Tags = {"start"};
    socket.Spawners = {{.SpawnerIndex = 2, .SpawnedCharacters = {{.CharacterId = 301, .XP = 10}}}};
    socket.Spawners[0].SpawnedCharacters[0].DropGroup.Drops["7"] = {{.Gold = 5}, {.SpiritId = 8}};
    BitStream writer(512);
    writer.Serialize(set);
    const std::string bytes = std::string(writer.Slice().ToArraySegment());

    SocketDataSet copy;
    BitStream reader(bytes);
    reader.Serialize(copy);
    const SocketData::CharacterData& imp = copy.socketData.at(0).Spawners.at(0).SpawnedCharacters.at(0);
    EXPECT_EQ(imp.XP, 10);
    EXPECT_EQ(imp.GetDropsForPlayer("7").at(1).SpiritId, 8);

    // Replaces all after the first four bytes by FF FF FF 7F, which is 2147483647 as a 32-bit
    // number with the low byte first. No such list follows, so reading must end with an exception
    // and not with a huge allocation.
    std::string forged = bytes.substr(0, 4) + "\xFF\xFF\xFF\x7F";
    BitStream faulty(forged);
    EXPECT_THROW(faulty.Serialize(copy), std::out_of_range);
}

TEST(TypeCodeTest, AllThatTravelAreRegistered) {
    using enum Replication::TypeCode;
    std::vector<Replication::TypeCode> missing;
    // Walks through the codes as numbers, so a new code between the two ends is checked without a
    // change here.
    for (int code = int(RPCDictionary); code <= int(SocketDropData); ++code) {
        if (!Replication::SerializableType::Find(Replication::TypeCode(code)))
            missing.push_back(Replication::TypeCode(code));
    }
    // These two codes have no registered class. A new code without a class would lengthen the list
    // and fail the test.
    EXPECT_THAT(missing, ElementsAre(OnDamageEvent, AllSpawnerEnemiesKilledEvent));
}

// Each of the 3 parts gets 3 of the 10 experience points, and the remainder is dropped. The drops
// are dealt like cards: the first part gets gold 1 and 4, the second 2, the third 3.
TEST(SocketDataTest, SharesDropsInTurn) {
    SocketData::CharacterData slime{.XP = 10};
    slime.DropGroup.Drops["7"] = {{.Gold = 1}, {.Gold = 2}, {.Gold = 3}, {.Gold = 4}};
    const auto parts = slime.SplitNWays(3);
    EXPECT_EQ(parts[0].XP, 3);
    EXPECT_EQ(parts[0].GetDropsForPlayer("7").at(1).Gold, 4);
    EXPECT_EQ(parts[2].GetDropsForPlayer("7").size(), 1u);
    EXPECT_THROW(slime.SplitNWays(0), std::invalid_argument);
}

TEST_F(Services, StatisticsAreThoseOfOnePlayerSinceTheStart) {
    auto& player = PlayerManager::Instance();
    // An empty table must not even create the saved data.
    player.CompleteLevel("Cellar", {});
    EXPECT_FALSE(SecurePrefs::GetJSON("secure-offline-data"));
    player.CompleteLevel("Cellar", {{"gold", 3}});
    player.CompleteLevel("Throne", {{"gold", 3}, {"xp", 1}});
    EXPECT_EQ(player.GetStat("gold"), 6);
    EXPECT_EQ(player.GetStat("kills"), 0);
    const Value saved = SecurePrefs::GetJSON("secure-offline-data");
    // The sums are kept under "stats", while each level waits in the queue with its own numbers: 3
    // and 3 there, 6 in the sum.
    EXPECT_EQ(Dot::Integer("stats.gold", saved, 0), 6);
    EXPECT_EQ(Dot::String("__requestQueue.0.levelName", saved, ""), "Cellar");
    EXPECT_EQ(Dot::Integer("__requestQueue.1.stats.gold", saved, 0), 3);
    EXPECT_EQ(Dot::String("__requestQueue.1.requestId", saved, "")[0], 'r');

    // The next player must start with an empty queue and no sums, so one more level gives a queue
    // of 1 and 1 gold.
    LoginManager::Instance().OnPlayerLeft();
    player.CompleteLevel("Cellar", {{"gold", 1}});
    EXPECT_EQ(Dot::Array("__requestQueue", SecurePrefs::GetJSON("secure-offline-data")).Size(), 1u);
    EXPECT_EQ(player.GetStat("gold"), 1);
}

TEST_F(Services, CharacterSlotsCostHardCurrency) {
    // Turns the yes or no of BuyCharacterSlot into a code, since Wait only understands codes.
    // Unknown stands for any refusal here.
    const auto buy = [&] {
        return Wait([](auto done) {
            PlayerManager::Instance().BuyCharacterSlot(
                [done](bool worked) { done(worked ? eResponseCode::Success : eResponseCode::Unknown); });
        });
    };
    game::ProfileManager& profile = game::ProfileManager::Instance();
    EXPECT_EQ(profile.NumCharacterSlots, 2);
    EXPECT_EQ(buy(), eResponseCode::Success);
    EXPECT_EQ(profile.NumCharacterSlots, 3);
    EXPECT_EQ(profile.HardCurrency(), 470);
    // A refused purchase must leave the 3 slots of the first one.
    game.Fail("/player/buyCharacterSlot", "2");
    EXPECT_EQ(buy(), eResponseCode::Unknown);
    EXPECT_EQ(profile.NumCharacterSlots, 3);
}

}  // namespace QZ::Lumox
