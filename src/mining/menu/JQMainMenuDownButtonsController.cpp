/*
 * Lays out the buttons from a table of fixed positions: a press picks one row, and that row places
 * the dividers, the buttons and the highlight. The selection isn't stored, so each call sets all
 * parts anew.
 */
#include "mining/menu/JQMainMenuDownButtonsController.h"

#include "engine/base/Describe.h"

#include <array>

namespace game {

DESCRIBE_MEMBERS(JQMainMenuDownButtonsController, m_DevideSprites, m_ButtonsObject, m_IconSprites, m_ButtonLabels,
                 m_PressButton, OnFriendButtonPress, OnGeneralizeButtonPress, OnMinnerButtonPress, OnMarketButtonPress,
                 OnRechargeButtonPress)

namespace {

/// The x coordinate of each part, for a width of 1536.
struct Arrangement {
    // A selected button gets about 500 units between its dividers, the others about 260. For the
    // third button these are -248 to 256, and 256 to 516 for its right neighbour.
    std::array<float, 4> dividers;
    std::array<float, 5> buttons;
};

/// The arrangement without a selected button, followed by one for each selected button.
constexpr Arrangement kArrangements[] = {
    {{-460.8f, -153.6f, 153.6f, 460.8f}, {-614.4f, -307.2f, 0, 307.2f, 614.4f}},
    {{-264, -4, 248, 508}, {-516, -134, 126, 386, 646}},
    {{-508, -4, 248, 508}, {-638, -256, 126, 386, 646}},
    {{-508, -248, 256, 516}, {-638, -382, 0, 382, 642}},
    {{-508, -248, 12, 516}, {-638, -382, -122, 260, 642}},
    {{-508, -248, 12, 272}, {-638, -382, -122, 138, 520}},
};

}  // namespace

void JQMainMenuDownButtonsController::OnButtonPress(int pressed) {
    // The value -1, for no selection, takes row 0. The third button, 2, takes row 3, where its x
    // is 0.
    const auto& [dividers, buttons] = kArrangements[pressed + 1];
    for (size_t i = 0; i < dividers.size(); ++i) m_DevideSprites.at(i)->SetLocalPosition({dividers[i], 0, 0});
    for (int i = 0; i < std::ssize(buttons); ++i) {
        const bool isPressed = i == pressed;
        m_ButtonsObject.at(i)->SetLocalPosition({buttons[i], 18, 0});
        m_IconSprites.at(i)->SetLocalPosition({0, isPressed ? 35 : 0, 0});
        m_IconSprites[i]->SetLocalScale(Vec3(isPressed ? 1.28f : 1));
        m_ButtonLabels.at(i)->SetActive(isPressed);
    }
    m_PressButton->SetActive(pressed >= 0);
    // Without a selection, the index would be -1, outside the array.
    if (pressed >= 0) m_PressButton->SetLocalPosition({buttons[pressed], 0, 0});
}

}  // namespace game
