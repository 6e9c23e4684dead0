/*
 * Plays a banner as a timed sequence. PlayThis, which OnEnabled also calls, starts the derived
 * class's Play; that hides all pieces and then waits and shows them group by group. PlayOver is
 * set at the end and cleared when the banner is disabled, and CampaignRatingDialogYQ polls it.
 */
#include "features/battle/results/ResultBanners.h"

#include "engine/base/Describe.h"
#include "engine/scene/SetShown.h"
#include "engine/ui/motion/Tween.h"

namespace game {

DESCRIBE_MEMBERS(ResultBanner, FlagTweeners, WingLeftObject, WingRightObject, FontTweener, PlayThis)
DESCRIBE_MEMBERS(BattleResultFXPlayAnimation, CenterTweener, BGLight, FlagTime, CenterTime, WingTime, FontTime)
DESCRIBE_MEMBERS(BattleResultFailFXPlayAnimation, DunTweener, QiziTweener, JiantouTweener, FlagIntervalTime,
                 WingIntervalTime, DunIntervalTime, JiantouIntervalTime, QiziIntervalTime, FontIntervalTime)

void ResultBanner::PlayThis() {
    // Without this, an earlier sequence would go on showing pieces that the new one has just
    // hidden.
    StopTasks();
    StartTask(Play());
}

void ResultBanner::HideSharedPieces() {
    ShowFirst(FlagTweeners, 0);
    WingLeftObject->SetActive(false);
    WingRightObject->SetActive(false);
    SetShown(FontTweener, false);
}

void ResultBanner::Show(Tween& piece) {
    piece.GetSceneObject().SetActive(true);
    RestartTweens(piece.GetSceneObject());
}

void ResultBanner::ShowFlags() {
    for (const Ref<Tween>& flag : FlagTweeners) Show(*flag);
}

void ResultBanner::ShowWings() {
    for (const Ref<SceneObject>& wing : {WingLeftObject, WingRightObject}) {
        wing->SetActive(true);
        RestartTweensBelow(*wing);
    }
}

Task BattleResultFXPlayAnimation::Play() {
    HideSharedPieces();
    SetShown(CenterTweener, false);
    BGLight->SetActive(false);

    // Each delay counts from the previous step. With 0.5, 0.25, 0.25 and 1 for flags, center,
    // wings and font, the font appears after 2 seconds.
    co_await Seconds(FlagTime);
    ShowFlags();
    co_await Seconds(CenterTime);
    Show(*CenterTweener);
    co_await Seconds(WingTime);
    ShowWings();
    co_await Seconds(FontTime);
    Show(*FontTweener);
    BGLight->SetActive(true);
    // Set as soon as the font's tween has been restarted, without waiting for the tween to end.
    PlayOver = true;
}

Task BattleResultFailFXPlayAnimation::Play() {
    HideSharedPieces();
    for (const Ref<Tween>& piece : {DunTweener, QiziTweener, JiantouTweener}) SetShown(piece, false);
    // Turns the wings back to zero, so that each run starts from the same pose.
    WingLeftObject->SetLocalAngles(Vec3(0));
    WingRightObject->SetLocalAngles(Vec3(0));

    co_await Seconds(FlagIntervalTime);
    ShowFlags();
    co_await Seconds(WingIntervalTime);
    ShowWings();
    co_await Seconds(DunIntervalTime);
    Show(*DunTweener);
    co_await Seconds(JiantouIntervalTime);
    Show(*JiantouTweener);
    co_await Seconds(QiziIntervalTime);
    Show(*QiziTweener);
    co_await Seconds(FontIntervalTime);
    Show(*FontTweener);
    PlayOver = true;
}

}  // namespace game
