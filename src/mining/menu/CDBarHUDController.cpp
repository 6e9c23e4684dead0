/*
 * Runs a countdown bar from two stored times, deriving the text and the bar from the clock in
 * every frame.
 */
#include "mining/menu/CDBarHUDController.h"

#include "core/runtime/Debug.h"
#include "core/runtime/Time.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CDBarHUDController, Container, ProgressBar, TimeLabel)

void CDBarHUDController::StartCD(int32_t start, int32_t end) {
    startTs = start;
    endTs = end;
    // The server's clock may be a second ahead.
    if (start > QZ::Time::Now() + 1) QZ::Debug::LogError("startTs error");
    OnFrame();
}

void CDBarHUDController::OnFrame() {
    const int32_t remaining = QZ::Time::After(endTs);
    Container->SetActive(remaining > 0);
    if (remaining <= 0) return;
    TimeLabel->SetText(QZ::Time::FromPosixTime(remaining).Format("HH:mm:ss"));
    const double length = double(endTs) - startTs;
    // From 100 to 200, the bar stands at 0.25 at 175. Before the start it stays full, and an empty
    // range never gets to the division.
    ProgressBar->SetValue(length > remaining ? float(remaining / length) : 1);
}

}  // namespace game
