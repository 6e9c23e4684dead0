/*
 * Fills a pop-up list with one entry per name and reports the index of the picked one.
 */
#include "mining/screens/ChoicePanel.h"

#include "engine/base/Describe.h"
#include "ui/common/util/ZVUIUtil.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(ChoiceEntry, label, SelectSprite)
DESCRIBE_MEMBERS(ChoicePanel, entryTemplate, OnCloseClick)

void ChoicePanel::Offer(const std::vector<std::string>& names, const std::string& current,
                        const Action<size_t>& onPicked) {
    ZVUIUtil::SetNumTemplate(*entryTemplate, entries, static_cast<int>(names.size()), 0);
    for (size_t i = 0; i < names.size(); ++i) {
        ChoiceEntry& entry = *entries[i];
        entry.GetSceneObject().SetName(ToText(i));
        entry.label->SetText(names[i]);
        entry.SelectSprite->SetActive(names[i] == current);
        entry.onClick = {this, [this, i, onPicked] {
                             // The entries stay visible while the panel shrinks. IsOpen is already
                             // false then, so a second tap can't call onPicked again.
                             if (!IsOpen()) return;
                             Close();
                             onPicked(i);
                         }};
    }
    Open();
}

}  // namespace game
