#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/Global.h"
#include "engine/base/Ref.h"
#include "engine/base/system/Log.h"

#include <utility>

namespace engine {

/// Runs the handlers of the controls of one class, and remembers which control they belong to: a handler that serves
/// several controls asks `Button::Current()`.
template <class Control>
class Reporter {
public:
    static Control* Current() { return current->Get(); }

    static void Run(Control& control, const Handlers& handlers) {
        const Ref<Control> outer = std::exchange(*current, &control);
        Guarded(control.GetLogName(), [&] { handlers(); });
        *current = outer;
    }

private:
    static inline Global<Ref<Control>> current;
};

}  // namespace engine
