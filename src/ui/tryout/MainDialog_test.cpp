#include "ui/testing/Tour.h"

TOUR(MainDialog) {
    Open("MainDialog");
    for (const char* button : {"m_MultiTest", "m_Power2Test", "m_FixedTest", "m_RandomButtonSprites", "m_TestButton"})
        Press(button);
}
