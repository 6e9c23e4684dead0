#include "features/battle/rewards/RewardCardItem.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/motion/Tween.h"
#include "features/common/items/UIShowItem.h"

namespace game {

DESCRIBE_MEMBERS(RewardCardItem, NormalScale, OpenScale, UIItem, DrawnMark, OnCardClick, OnNormalAnimPlayed,
                 OnOpenAnimPlayed)

void RewardCardItem::OpenCard() {
    SetShown(NormalScale, false);
    SetShown(OpenScale, true);
}

void RewardCardItem::OpenCardWithAnim() {
    // Start both. The tween of the front only runs when its object is activated, at the end of the back's tween.
    RestartTweens(NormalScale->GetSceneObject());
    RestartTweens(OpenScale->GetSceneObject());
}

void RewardCardItem::Reset() {
    mClickEnable = true;
    OnAnimFinished.Clear();
    DrawnMark->SetActive(false);
    for (const Ref<Tween>& face : {NormalScale, OpenScale}) {
        face->SetEnabled(false);
        face->GetSceneObject().SetLocalScale(Vec3(1));
        SetShown(face, face == NormalScale);
    }
}

void RewardCardItem::OnCardClick() {
    if (!mClickEnable) return;
    DrawnMark->SetActive(true);
    OpenCardWithAnim();
}

}  // namespace game
