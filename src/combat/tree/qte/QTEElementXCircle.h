#pragma once

#include "combat/tree/qte/QTEElementController.h"

namespace game {

/// A challenge that needs taps. The element grows with them.
class QTEElementXCircle : public QTEElementController {
    DESCRIBE(QTEElementXCircle, QTEElementController)
public:
    Ref<SceneObject> CircleObj;

    void SetTriggerData(int32_t index) override;
    void OnPress(bool isPress) override;

protected:
    void ShowGauge(float fill) override;
};

}  // namespace game
