#pragma once

#include "engine/base/maths/Colour.h"
#include "playerdata/widgets/DataLookup.h"

namespace engine {
class TextWidget;
}

namespace game {

/// Colours a label by comparing two numbers. Each is a constant or the value of a bound path.
class UIColorSetDataLookup : public DataLookup {
    DESCRIBE(UIColorSetDataLookup, DataLookup)
public:
    /// If the template names none, the label on the same object.
    Ref<TextWidget> m_Label;
    /// The colours if the left number is larger, and otherwise.
    Colour ColorLeft;
    Colour ColorRight;

    bool isConstLeft = false;
    double ConstLeft = 0;
    bool isRemoteLeft = false;
    int RemoteLeftIndex = 0;

    bool isConstRight = false;
    double ConstRight = 0;
    bool isRemoteRight = false;
    int RemoteRightIndex = 0;

    double GetLeft() const;
    double GetRight() const;
    /// Compares this number instead of the left one.
    void ExternalSetColorValue(int32_t value) { SetColour(value); }

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    void SetColour(double left);
};

}  // namespace game
