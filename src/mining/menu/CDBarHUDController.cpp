#include "mining/menu/CDBarHUDController.h"

#include "core/runtime/Time.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(CDBarHUDController, Container, ProgressBar, TimeLabel)

void CDBarHUDController::StartCD(int32_t start, int32_t end) {
    startTs = start;
    endTs = end;
    OnFrame();
}

void CDBarHUDController::OnFrame() {
    const int32_t remaining = QZ::Time::After(endTs);
    Container->SetActive(remaining > 0);
    if (remaining <= 0) return;
    TimeLabel->SetText(QZ::Time::FromPosixTime(remaining).Format("HH:mm:ss"));
    const double length = double(endTs) - startTs;
    ProgressBar->SetValue(length > remaining ? float(remaining / length) : 1);
}

}  // namespace game
