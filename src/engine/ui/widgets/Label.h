#pragma once

#include "engine/ui/widgets/TextWidget.h"

namespace engine {

/// Shows a text.
class Label : public TextWidget {
    DESCRIBE(Label, TextWidget)
};

}  // namespace engine
