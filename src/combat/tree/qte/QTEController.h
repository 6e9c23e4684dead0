#pragma once

#include "core/Names.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace game {

/// The challenge for a quick-time type of the skills.
struct QteTriggerEntry {
    DESCRIBE_RECORD(QteTriggerEntry)
    std::string triggerType;
    /// Carries a QTEElementController.
    Ref<SceneObject> triggerObj;
};

/// The part of the battle's screen that shows a quick-time event: a short challenge which some skills bring when the
/// player has chosen them. Its result ends the turn's choices.
class QTEController : public Component {
    DESCRIBE(QTEController, Component)
public:
    std::vector<QteTriggerEntry> QteTriggerList;
    /// Shown for more damage, and for a longer shield.
    std::vector<Ref<SceneObject>> QteSuccessPics;

    /// Null, with an error, when there is none.
    static QTEController* Instance();

    bool IsQteShow() const { return isShown; }
    void SetCanShowQTE(bool value) { isAllowed = value; }
    /// The skill in this slot has a challenge that can be shown.
    bool HasQTE(int32_t skillIndex) const { return isAllowed && FindElement(skillIndex); }
    /// Shows the skill's challenge. Without one the choices end at once.
    void CheckAndShowQTE(int32_t skillIndex);
    void SetQteResult(bool isSuccess);
    /// Fades the challenge out and removes it.
    void DisableQteTriggers();
    /// "Damage Bonus!" and "Shield Extended!" have pictures of their own.
    void ShowQteResult(const std::string& message);

    void OnCreated() override;
    void OnStarted() override;

private:
    SceneObject* FindElement(int32_t skillIndex) const;
    Task HideAfterFade();
    void DisableQteActiveObj();

    int32_t skill = 0;
    size_t successPicture = 0;
    bool isShown = false;
    bool isAllowed = true;
    Ref<SceneObject> element;
    TaskHandle hiding;
};

}  // namespace game
