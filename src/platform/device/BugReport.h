#pragma once

#include "core/runtime/Action.h"
#include "engine/base/Value.h"

#include <string>

/// Sends the developers a report of the first fault in each run of the program, with the last lines of the log and a
/// screenshot. If the last run has crashed, its report is sent at the start.
namespace QZ::BugReport {

/// Sets the address that reports are sent to. The hub's start does this; later calls change nothing.
void Init(const std::string& url);
/// Adds a value to the report.
void AddData(const std::string& key, const Value& value);
/// Called while a report is made, to add to it.
Action<>& OnBugReport();
/// There was a fault in this run.
bool DidCrash();

}  // namespace QZ::BugReport
