#include "mining/coins/bubbles/JQUGoldView.h"

#include "content/texts/Localizer.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Motion.h"
#include "mining/coins/JQDorinEvent.h"
#include "mining/coins/JQUGoldModel.h"

namespace game {

DESCRIBE_MEMBERS(JQUGoldCoinCell, goldNumLabel, spt)
DESCRIBE_MEMBERS(JQUGoldView, listGold, point, desPoint)

constexpr size_t kPoolSize = 20;
constexpr float kHideTime = 1.5f;
constexpr float kFadeOutTime = 0.5f;

void JQUGoldCoinCell::Show(int32_t amount, const Vec3& hidePos, const Vec3& desPos) {
    const auto& model = JQUGoldModel::GetInstance();
    const bool isFull = model.CurrentGold >= model.CurrentLimitGold;
    value = isFull ? 0 : amount;
    goldNumLabel->SetText(isFull ? QZ::Localizer::GetString("ID_Mine_GoldFull") : "+" + ToText(value));
    hideAt = GetClock().time + kHideTime;

    SceneObject& bubble = GetSceneObject();
    bubble.SetActive(true);
    bubble.SetPosition(hidePos);
    bubble.SetLocalScale(Vec3(0.2f));
    MoveTo(bubble, desPos, {.seconds = 1, .ease = Ease::OutCubic});
    ScaleTo(bubble, Vec3(1.5f), {.seconds = 1});
}

void JQUGoldCoinCell::OnFrame() {
    const auto remaining = static_cast<float>(hideAt - GetClock().time);
    spt->SetAlpha(Clamp01(remaining / kFadeOutTime));
    goldNumLabel->SetAlpha(spt->GetAlpha());
    if (remaining >= 0) return;
    GetSceneObject().SetActive(false);
    JQDorinEvent::Get().FadeOutGoldNum(value);
}

void JQUGoldView::OnStarted() {
    JQDorinEvent::Get().ShowMakeGoldValue.Add(this, &JQUGoldView::OnShowMakeGoldValue);
}

void JQUGoldView::OnShowMakeGoldValue(int32_t amount) {
    for (const auto& cell : listGold) {
        if (!cell->IsShown()) return cell->Show(amount, point->GetPosition(), desPoint->GetPosition());
    }
    if (listGold.size() >= kPoolSize) return;
    const SceneObject& first = listGold.at(0)->GetSceneObject();
    listGold.push_back(Clone(first, first.GetParent()).Get<JQUGoldCoinCell>());
    listGold.back()->Show(amount, point->GetPosition(), desPoint->GetPosition());
}

}  // namespace game
