#pragma once
#include "engine/interface/canvas.h"

// What follows the shape and the size of the screen.

/// Keeps its child "SafeArea" clear of notches and round corners. It stands beside a `Canvas`.
class SafeAreaForDevices : public Component {
public:
    static inline Event<> OnResolutionOrOrientationChanged;

private:
    void Created() override;
    void ScreenChanged();
    void ApplySafeArea();

    static inline Vec2 lastResolution;

    SCENE_VALUES(SafeAreaForDevices, Component)
};

/// Keeps things within the middle 16:9 of a wider screen: a rectangle, and what hangs on a left or right
/// `CameraAnchor`. A background, which is 1600 units wide, is stretched to both edges instead.
class TxScreenWidthLimit : public Component {
    void Created() override;
    void Started() override;
    void EveryFrame() override;

    bool changeRectTransform = false;
    int changeAnchoredPositionX = 0, changeAnchoredPositionY = 0;  // times what is too much on each side
    int changeSizeDeltaX = 0, changeSizeDeltaY = 0;
    Vec3 place, scale;  // on other screens
    Ref<class CameraAnchor> anchor;
    bool isBackground = false;

    SCENE_VALUES(TxScreenWidthLimit, Component, changeRectTransform, changeAnchoredPositionX, changeAnchoredPositionY,
                 changeSizeDeltaX, changeSizeDeltaY)
};

/// For a canvas that matches the width: beyond 16:9 it gets more units instead of larger ones.
class TxOver16to9Scaler : public Component {
    void EveryFrame() override;

    Ref<Canvas> scaleByWidthCanvas;  // none: the one beside it
    float lastAspect = 0;

    SCENE_VALUES(TxOver16to9Scaler, Component, scaleByWidthCanvas)
};

/// Chooses at the start whether the canvas beside it matches the screen's width or its height.
class TxScaleCanvas : public Component {
public:
    enum Scale { Width, Height };

private:
    void Started() override;

    Scale scaleForSub16To9 = Height, scaleFor16To9 = Height, scaleForOver16To9 = Width;

    SCENE_VALUES(TxScaleCanvas, Component, scaleForSub16To9, scaleFor16To9, scaleForOver16To9)
};
BOOST_DESCRIBE_ENUM(TxScaleCanvas::Scale, Width, Height)

/// Makes the canvas beside it, or else its text, larger on small devices.
class TxScaleWithScreenInches : public Component {
    void Started() override;
    void ScaleForScreen();

    float scalingBelow10Inches = 1, scalingBelow7Inches = 1.15f, scalingBelow5Inches = 1.3f;
    bool updateOnScreenSizeChange = false;
    float original = 0;  // the canvas' height or the text's size

    SCENE_VALUES(TxScaleWithScreenInches, Component, scalingBelow10Inches, scalingBelow7Inches, scalingBelow5Inches,
                 updateOnScreenSizeChange)
};

/// Likewise, by the canvas' whole reference size: what it shows must fit into that part of it.
class ScaleCanvasByDeviceSize : public Component {
    void Started() override;

    float belowSevenInch = 0.75f, belowFiveInch = 0.66f;

    SCENE_VALUES(ScaleCanvasByDeviceSize, Component, belowSevenInch, belowFiveInch)
};
