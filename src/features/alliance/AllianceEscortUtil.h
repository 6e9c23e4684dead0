#pragma once

#include "core/Names.h"

#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class TextWidget;
}

namespace game {

/// TransferFail: the cart was robbed.
enum class eDartResultType { TransferSuccess, TransferFail, TransferFailByTimeout, RobSuccess, RobFail };

/// The rules of escorts and robberies that screens and other features share.
namespace AllianceEscortUtil {

// What is left of today's VIP allowances; never negative.
int32_t GetResidueTransferDartNum();
int32_t GetResidueRobDartNum();
int32_t GetResidueTransferRefreshNum();
/// Requests for help that the player may still send.
int32_t GetResidueApplyHelpCount();
/// Requests for help that the player may still answer.
int32_t GetResidueHelpApplyCount();

// False, with a message, if none is left today.
bool CheckEscortsLeft();
bool CheckRobberiesLeft();

// Lead the player to the activity; false if they don't.
bool GotoTranferDart();
bool GotoRobDart();

// Write "remaining/total", red when nothing is left.
void FormatResidueTransferDartNum(TextWidget& label);
void FormatResidueRobDartNum(TextWidget& label);

// By grade key; empty, with an error, for an unknown one.
std::string LocalizeDartName(const std::string& key);
std::string GetDartQualityBGSpriteName(const std::string& key);

/// Shows a timeout at once. Other results arise in a battle and wait for OpenPendingResult.
void OpenEscortResultHud(eDartResultType result);
/// For the main HUD, whenever it comes back: shows a result that waits, once.
void OpenPendingResult();
eDartResultType GetLastResult();

}  // namespace AllianceEscortUtil

}  // namespace game
