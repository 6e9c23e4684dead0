#pragma once

#include "core/Names.h"

#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class TextWidget;
}

namespace game {

/// TransferFail means that the cart was robbed.
enum class eDartResultType { TransferSuccess, TransferFail, TransferFailByTimeout, RobSuccess, RobFail };

/// Functions for escorts and robberies that several screens and features use.
namespace AllianceEscortUtil {

// The remaining part of today's VIP allowances; never negative.
int32_t GetResidueTransferDartNum();
int32_t GetResidueRobDartNum();
int32_t GetResidueTransferRefreshNum();
/// The number of players whom the player can still ask for help today.
int32_t GetResidueApplyHelpCount();
/// The number of requests for help that the player can still accept today.
int32_t GetResidueHelpApplyCount();

// If none is left today, shows a message and returns false.
bool CheckEscortsLeft();
bool CheckRobberiesLeft();

// Open the activity, or walk to its NPC. False if the activity is closed or unknown.
bool GotoTranferDart();
bool GotoRobDart();

// Show "remaining/total", in red if nothing is left.
void FormatResidueTransferDartNum(TextWidget& label);
void FormatResidueRobDartNum(TextWidget& label);

// By cart grade. Logs an error and returns an empty text for an unknown grade.
std::string LocalizeDartName(const std::string& key);
std::string GetDartQualityBGSpriteName(const std::string& key);

/// Shows a timeout immediately. Other results come from a battle, and are shown by the next OpenPendingResult.
void OpenEscortResultHud(eDartResultType result);
/// Shows a result that hasn't been shown yet. Called whenever the main HUD becomes visible.
void OpenPendingResult();
eDartResultType GetLastResult();

}  // namespace AllianceEscortUtil

}  // namespace game
