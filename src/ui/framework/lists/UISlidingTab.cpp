/*
 * Slides a panel between two positions, with a sound and a turn of its arrow. Toggle picks the
 * direction from isOpened and writes the time and ease into a record that all tabs share;
 * SlideOpen and SlideClose called directly use whatever it holds.
 */
#include "ui/framework/lists/UISlidingTab.h"

#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/motion/Motion.h"
#include "shell/audio/CorvaneAudio.h"

namespace game {

DESCRIBE_MEMBERS(UISlidingTab, startPosition, endPosition, arrow, onSlideEnded, OnSlideButton)

namespace {

/// How the next slide of any tab moves.
struct NextSlide {
    float seconds = 0.3f;
    Ease ease = Ease::OutQuad;
};
Global<NextSlide> nextSlide;

}  // namespace

float& UISlidingTab::SlideTime() {
    return nextSlide->seconds;
}

void UISlidingTab::Toggle() {
    // Set before the slide, since Slide reads the record when it starts the motion. Closing takes
    // half as long as opening.
    if (isOpened) *nextSlide = {0.15f, Ease::InExpo};
    else *nextSlide = {0.3f, Ease::OutExpo};
    if (isOpened) SlideClose();
    else SlideOpen();
}

void UISlidingTab::SlideOpen() {
    CorvaneAudio::PostEvent("SFX_UI_PanelSlideIn");
    // Changed when the motion starts, not when it ends, so a Toggle on the way sends the panel
    // back.
    isOpened = true;
    Slide(endPosition);
}

void UISlidingTab::SlideClose() {
    CorvaneAudio::PostEvent("SFX_UI_PanelSlideOut");
    isOpened = false;
    Slide(startPosition);
}

void UISlidingTab::Slide(const Vec2& target) {
    // An x scale of 1 becomes -1, and the next slide makes it 1 again.
    if (arrow) arrow->SetLocalScale(arrow->GetLocalScale() * Vec3(-1, 1, 1));
    MoveTo(GetSceneObject(), Vec3(target, GetSceneObject().GetLocalPosition().z),
           {.seconds = nextSlide->seconds, .ease = nextSlide->ease, .local = true, .onFinished = {this, [this] {
                                                                                                      onSlideEnded();
                                                                                                  }}});
}

}  // namespace game
