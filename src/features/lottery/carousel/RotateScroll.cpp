/*
 * Lays cards out on a ring and turns the ring to bring one to the front. SetDataItems only marks
 * the carousel as dirty; the next UpdateNow rebuilds anchors and cards and selects the current
 * index again. Steps, jumps and the end of a drag all go through Select, and OnArrived tells the
 * cards which of them is selected once the turn ends. Indices count anchors, of which there are
 * twice as many as items.
 */
#include "features/lottery/carousel/RotateScroll.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/motion/Motion.h"

#include <cmath>

namespace game {

DESCRIBE_MEMBERS(RotateScroll, m_TargetTemplate, RotateTransform, m_PageContainer, R, ScaleMin, ScaleMax, AlphaMin,
                 AlphaMax, DepthMin, DepthMax, LeanAngle, smoothSpeed, RotateTime, tweenType, Forward, Back)
DESCRIBE_MEMBERS(DragRotateScroll)

static Quat TurnAboutUp(float degrees) {
    return glm::angleAxis(glm::radians(degrees), Vec3(0, 1, 0));
}

void RotateScroll::SetDataItems(std::vector<UILotteryScrollItemData> items) {
    mDataItems = std::move(items);
    mDirty = true;
}

void RotateScroll::UpdateNow() {
    // Clears the flag while testing it, so frames without new items cost nothing.
    if (!std::exchange(mDirty, false)) return;
    // The order matters: cards must be back in the pool before TakeCard runs, and the anchors must
    // exist before cards are attached to them.
    RetireCards();
    MakeAnchors();
    RotateTransform->GetParent()->SetLocalAngles({-LeanAngle, 0, 0});
    for (size_t i = 0; i < mDataItems.size(); ++i) {
        RotateScrollCell* card = TakeCard();
        if (!card) return QZ::Debug::LogError("{0} has no card in its page container, and stays empty", GetLogName());
        mActivitys.push_back(card);
        card->GetSceneObject().SetActive(true);
        // With three items, card 1 gets anchors 1 and 4, at 60 and 240 degrees: opposite points of
        // the ring.
        card->SetAnchors(*this, *Targets[i], *Targets[i + mDataItems.size()]);
        card->SetData(mDataItems[i]);
        card->OnFrame();
    }
    // Keeps the earlier selection where possible. Select wraps the index if there are now fewer
    // anchors.
    ScrollImediatlyTo(current_index);
}

void RotateScroll::RetireCards() {
    mActivitys.clear();
    mPool.clear();
    for (SceneObject* child : m_PageContainer->GetChildren()) {
        child->SetActive(false);
        // Inserting at the front reverses the order, and TakeCard takes from the back. Cards are
        // thus reused in the order of the container's children.
        if (auto* card = child->Get<RotateScrollCell>()) mPool.insert(mPool.begin(), card);
    }
}

void RotateScroll::MakeAnchors() {
    for (const auto& anchor : std::exchange(Targets, {})) Destroy(anchor.Get());
    const size_t count = 2 * mDataItems.size();
    // Three items give six anchors, 60 degrees apart. Without items, the check avoids a division
    // by zero.
    deltaAngle = count > 0 ? 360 / float(count) : 0;
    for (size_t i = 0; i < count; ++i) {
        SceneObject& anchor = m_TargetTemplate ? Clone(*m_TargetTemplate, RotateTransform.Get())
                                               : SceneObject::Create("Anchor", RotateTransform.Get());
        anchor.SetLocalPosition(TurnAboutUp(float(i) * deltaAngle) * Vec3(0, 0, R));
        Targets.push_back(&anchor);
    }
}

RotateScrollCell* RotateScroll::TakeCard() {
    if (!mPool.empty()) {
        RotateScrollCell* card = mPool.back().Get();
        mPool.pop_back();
        return card;
    }
    // With the pool used up, the first active card serves as the model for a copy. If there is
    // none either, the container had no card at all.
    if (mActivitys.empty()) return nullptr;
    return Clone(mActivitys[0]->GetSceneObject(), m_PageContainer.Get()).Get<RotateScrollCell>();
}

void RotateScroll::Select(int32_t index, float seconds) {
    if (Targets.empty()) return;
    const auto count = int32_t(Targets.size());
    last_index = current_index;
    // In C++ the remainder of a negative number isn't positive, so count is added before the
    // second remainder. With six anchors, -1 becomes 5 and 6 becomes 0.
    current_index = (index % count + count) % count;
    // The ring turns against the anchor's own angle: anchor 2 of 6 lies at 120 degrees, and a turn
    // to -120 brings it to the front.
    TurnTo(*RotateTransform, {0, -deltaAngle * float(current_index), 0},
           {.seconds = seconds, .ease = tweenType, .local = true, .onFinished = {this, &RotateScroll::OnArrived}});
}

void RotateScroll::OnArrived() {
    // Update all cards, because an interrupted turn may have left another card selected.
    for (size_t i = 0; i < mActivitys.size(); ++i)
        mActivitys[i]->OnCellSelect(i == size_t(current_index) % mActivitys.size(), current_index >= last_index);
}

void RotateScroll::Drag(Vec2 delta) {
    RotateTransform->SetLocalRotation(RotateTransform->GetLocalRotation() *
                                      TurnAboutUp(smoothSpeed * delta.x * GetClock().delta));
}

// Picks the anchor on the front half with the least sideways distance from the centre. An x of
// -100 beats one of 300. If no anchor qualifies, the current one is selected again.
void RotateScroll::DragEnd() {
    int32_t nearest = current_index;
    float least = INFINITY;
    for (int32_t i = 0; i < std::ssize(Targets); ++i) {
        const Vec3 place = GetPlace(*Targets[i]);
        if (place.z < 0 || std::abs(place.x) >= least) continue;
        least = std::abs(place.x);
        nearest = i;
    }
    ScrollTo(nearest);
}

Vec3 RotateScroll::GetPlace(const SceneObject& anchor) const {
    return RotateTransform->GetLocalRotation() * anchor.GetLocalPosition();
}

// With the defaults, z = 125 gives 0.3 and the front, z = 500, gives 1. The cubic part keeps cards
// beside the centre clearly fainter than the one in front.
float RotateScroll::GetAlpha(float z) const {
    if (z < R / 2) return 2 * z / R * AlphaMin;
    return AlphaMin + (AlphaMax - AlphaMin) * std::pow(z / R, 3.f);
}

// The fourth power favours the front card strongly: by default z = 250 gives about 0.64, and z =
// 500 gives 1.2.
float RotateScroll::GetScale(float z) const {
    return ScaleMin + (ScaleMax - ScaleMin) * std::pow(z / R, 4.f);
}

// Maps the whole ring linearly: by default the back gets 100, the sides 150 and the front 200, so
// nearer cards have higher depths.
int32_t RotateScroll::GetDepth(float z) const {
    return DepthMin + int32_t((R + z) / (2 * R) * float(DepthMax - DepthMin));
}

// A disabled or inactive component finds no carousel, so its drags are ignored.
RotateScroll* DragRotateScroll::FindCarousel() const {
    return IsActiveAndEnabled() ? GetSceneObject().GetInParents<RotateScroll>() : nullptr;
}

void DragRotateScroll::OnDrag(Vec2 delta) {
    if (auto* carousel = FindCarousel()) carousel->Drag(delta);
}

void DragRotateScroll::OnDragEnd() {
    if (auto* carousel = FindCarousel()) carousel->DragEnd();
}

}  // namespace game
