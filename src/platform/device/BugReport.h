#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <string>

/// Tells the makers of the game about the first fault in a run of the program, with the last lines of the log and a
/// picture of the screen. What ended the last run, if it crashed, is sent at the start.
namespace QZ::BugReport {

/// Where reports go. The hub's start does this; later calls change nothing.
void Init(const std::string& url);
/// A fact for the report.
void AddData(const std::string& key, const Value& value);
/// Called while a report is made, to add to it.
Action<>& OnBugReport();
/// There was a fault in this run.
bool DidCrash();

}  // namespace QZ::BugReport
