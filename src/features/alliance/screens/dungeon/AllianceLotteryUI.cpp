/*
 * Runs a lottery wheel whose result is known before it turns. OnAddToStack checks the prize's
 * index and fills the slots; then taps take the wheel from Idle through Free to Stopping. OnFrame
 * turns the arrow while it is free, and StopOnPrize brings it to the prize, announces it, closes
 * the screen and calls the optional end action. Both move the arrow through TurnArrow, which keeps
 * the angle and the highlighted slot in step.
 */
#include "features/alliance/screens/dungeon/AllianceLotteryUI.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/maths/Random.h"
#include "engine/ui/motion/Motion.h"
#include "features/alliance/AllianceDungeon.h"
#include "gamedata/Messages.h"
#include "shell/util/objects/GameUtils.h"
#include "shell/util/values/Awards.h"
#include "ui/framework/stack/InputBlockerManager.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(AllianceLotteryUI, Frame, ArrowTrans, SelectedEffect, SpinLabel, GamShowItem, BuffShowItem, PoolTrans,
                 TweenType, RandomCircleMin, RandomCircleMax, StartSpeed, RotateSpeed, ItemScaleStartVector,
                 ItemScaleEndVector, ItemScaleTime, ItemScaleTweenType, OnScreenClick)

static constexpr int32_t kBuffWon = 902222;
// Block and UnBlock must be given the same reason, here and in OnDestroyed.
static constexpr auto kBlockReason = InputBlockReason::CORVANE_BLOCK_UI_INTERACTION;

static int32_t ToBuffId(const Value& prize) {
    return ParseInt32(prize.ToText()).value_or(0);
}

Task AllianceLotteryUI::OnAddToStack() {
    const List prizes = Dot::Array("itemDatas", mParam);
    // Only slots with both a prize and a place on the wheel count. With 8 prizes but 6 places,
    // index 6 is refused, as is a missing index, which is read as -1.
    const int slotCount = static_cast<int>(std::min(prizes.Size(), PoolTrans.size()));
    LocationIndex = Dot::Integer("gotIndex", mParam, -1);
    if (LocationIndex < 0 || LocationIndex >= slotCount) {
        Debug::LogError("The lottery wheel has no slot {0} for the prize and isn't shown", LocationIndex);
        co_return Close();
    }
    for (int index = 0; index < slotCount; ++index) FillSlot(index, prizes[index]);
    co_await Super::OnAddToStack();
    Frame->SetLocalScale({0.01f, 0.01f, 1});
    ScaleTo(*Frame, Vec3(1), {.seconds = 0.5f, .ease = Ease::OutBack});
}

void AllianceLotteryUI::OnFrame() {
    const float turned = spin == Spin::Free ? StartSpeed * GetClock().realDelta : 0;
    TurnArrow(arrowAngle + turned);
}

void AllianceLotteryUI::OnDestroyed() {
    // Input is blocked only while stopping. If the screen is destroyed in that time, StopOnPrize
    // can't release it, and the whole UI would stay blocked.
    if (spin == Spin::Stopping) InputBlockerManager::Instance().UnBlock(kBlockReason);
    Super::OnDestroyed();
}

void AllianceLotteryUI::OnScreenClick() {
    if (spin == Spin::Idle) {
        spin = Spin::Free;
        SpinLabel->SetText(Localizer::GetString("ID_ALLIANCE_LOTTERY_STOP"));
    } else if (spin == Spin::Free) {
        spin = Spin::Stopping;
        StartTask(StopOnPrize());
    }
}

bool AllianceLotteryUI::IsBuff() const {
    return Dot::Bool("isBuff", mParam, false);
}

void AllianceLotteryUI::FillSlot(int index, const Value& prize) {
    SceneObject* slot = PoolTrans[index].Get();
    if (IsBuff()) GameUtils::InstantiateEx(*BuffShowItem, slot, ToText(index)).Fill(ToBuffId(prize));
    else if (const auto* item = prize.As<ShowItemData>())
        GameUtils::InstantiateEx(*GamShowItem, slot, ToText(index)).SetItemData(*item);
}

void AllianceLotteryUI::TurnArrow(float clockwiseDegrees) {
    // Keeps the angle within one turn. The sign is reversed below because positive angles turn
    // counterclockwise.
    arrowAngle = std::fmod(clockwiseDegrees, PER_CIRCLE);
    ArrowTrans->SetLocalAngles({0, 0, -arrowAngle});
    // Rounds to the nearest slot: 100 degrees give 2.2 and so slot 2, while 350 give 7.8, rounded
    // to 8, which the modulo turns into slot 0.
    const size_t slot = std::lround(arrowAngle / PerGridAngle) % GRID_NUM;
    if (slot < PoolTrans.size()) SelectedEffect->SetPosition(PoolTrans[slot]->GetPosition());
}

Task AllianceLotteryUI::StopOnPrize() {
    InputBlockerManager::Instance().Block(kBlockReason, 40);
    // The upper limit is exclusive, so 4 and 7 give 5 to 7 turns.
    const int turns = GetRandom().Range(RandomCircleMin, RandomCircleMax) + 1;
    // At most 21 degrees past the slot's centre, less than the 22.5 at which TurnArrow would round
    // to the next slot.
    const float offset = GetRandom().Range(0.0f, (PerGridAngle - 3) / 2);
    // For index 3, an offset of 10.4 and 5 turns: 135 + 10.4 is rounded down to 145, plus 1800
    // makes 1945 degrees. At a RotateSpeed of 300 that takes about 6.5 seconds.
    const float target = std::floor(PerGridAngle * float(LocationIndex) + offset) + float(turns) * PER_CIRCLE;
    const Motion slowingDown{.seconds = target / RotateSpeed, .ease = TweenType, .inRealTime = true};
    co_await Change(*this, arrowAngle, target, {this, &AllianceLotteryUI::TurnArrow}, slowingDown);

    AnnouncePrize();
    PoolTrans[LocationIndex]->SetLocalScale(ItemScaleStartVector);
    const Motion settling{.seconds = ItemScaleTime, .ease = ItemScaleTweenType};
    co_await ScaleTo(*PoolTrans[LocationIndex], ItemScaleEndVector, settling);

    // Read before Close, so that nothing needs the parameter afterwards.
    const Value endAction = Dot::Find("endAction", mParam);
    // Must precede Close: in the state Stopping, OnDestroyed would release the input block a
    // second time.
    spin = Spin::Idle;
    InputBlockerManager::Instance().UnBlock(kBlockReason);
    Close();
    if (const ValueFunction* action = endAction.AsFunction()) (*action)({});
}

void AllianceLotteryUI::AnnouncePrize() const {
    const Value prize = Dot::Array("itemDatas", mParam)[LocationIndex];
    if (const auto* item = prize.As<ShowItemData>()) return GameUtils::ShowAwardMsg(*item);
    if (ToBuffId(prize) <= 0) return;

    Table arguments;
    // Without a current scene or a known buff, the message is shown without that argument.
    if (const auto scene = Dungeon().CopyInfo->CurrentCopyInfo)
        arguments.Set("0", scene->SceneName() + " " + Localizer::GetString("ID_CAMPAGIN"));
    if (const auto* buff = AllianceConfig::GetBuff(ToBuffId(prize))) {
        std::string description = buff->Desc;
        std::erase_if(description, [](char letter) { return letter == '\r' || letter == '\n'; });
        arguments.Set("1", description);
    }
    ShowMessage(kBuffWon, arguments);
}

}  // namespace game
