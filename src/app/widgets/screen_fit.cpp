/*
 * Fits canvases, rectangles, pictures and texts to the screen's shape and physical size. Some
 * components act once at their start, others compare on each frame or listen to Screen::Changed.
 * Those that act repeatedly keep the original value or the last one seen, so that a second pass
 * neither multiplies the first nor repeats its work.
 */
#include "app/widgets/screen_fit.h"
#include "app/settings/build_settings.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/camera_anchor.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/sprite.h"
#include "engine/drawing/text.h"
#include "engine/log.h"

COMPONENT(SafeAreaForDevices)
COMPONENT(TxScreenWidthLimit)
COMPONENT(TxOver16to9Scaler)
COMPONENT(TxScaleCanvas)
COMPONENT(TxScaleWithScreenInches)
COMPONENT(ScaleCanvasByDeviceSize)

void SafeAreaForDevices::Created() {
    lastResolution = Screen::Size();
    Screen::Changed.Add(this, &SafeAreaForDevices::ScreenChanged);
    ApplySafeArea();
}

void SafeAreaForDevices::ScreenChanged() {
    ApplySafeArea();
    // The new size is stored while the old one is compared. As the stored size is shared by all
    // instances, one change raises the event once. The anchors of this instance are already set by
    // then.
    if (std::exchange(lastResolution, Screen::Size()) != Screen::Size()) OnResolutionOrOrientationChanged.Raise();
}

void SafeAreaForDevices::ApplySafeArea() {
    Object* area = object().Child("SafeArea");
    if (!area) return;
    Rect safe = Screen::SafeArea();
    Vec2 whole = Screen::Size();
    // Anchors are fractions of the screen: 100 pixels lost on the left of 2000 give 0.05.
    area->Need<Rectangle>().Anchors({safe.left / whole.x, safe.bottom / whole.y},
                                    {safe.Right() / whole.x, safe.Top() / whole.y});
}

/// What a view has on each side beyond 16:9.
static float Excess(Vec2 view) { return view.x > 1.77f * view.y ? (view.x - view.y * 16 / 9) / 2 : 0; }

void TxScreenWidthLimit::Created() {
    // Must be noted before the first frame call, which reckons from these values.
    place = object().Place();
    scale = object().Scale();
    anchor = Get<CameraAnchor>();
    isBackground = Get<Sprite>() && !Get<Rectangle>();
}

void TxScreenWidthLimit::Started() {
    if (!changeRectTransform) return;
    float excess = Excess(Canvas::Of(object())->Size());
    Rectangle& rectangle = Need<Rectangle>();
    // Adds to what the rectangle has, so it may run only once. With an excess of 100, a position
    // factor of 1 moves it by 100 and a size factor of -2 narrows it by 200.
    rectangle.Anchored(rectangle.Anchored() + Vec2(changeAnchoredPositionX, changeAnchoredPositionY) * excess);
    rectangle.Size(rectangle.Size() + Vec2(changeSizeDeltaX, changeSizeDeltaY) * excess);
}

void TxScreenWidthLimit::EveryFrame() {
    constexpr float backgroundWidth = 1600;
    if (!Camera::Main()) return;
    Vec2 view = Camera::Main()->View().Size();
    if (anchor) {
        // Left anchors move right, all others left. A view of 2000 by 1000 has about 111 too much
        // on each side.
        Vec3 inwards = place + Vec3(anchor->Point().x == 0 ? Excess(view) : -Excess(view), 0);
        if (inwards != object().Place()) object().Place(inwards);
    }
    if (isBackground) {
        Vec3 stretched = object().Scale();
        stretched.x = scale.x * std::max(1.0f, view.x / backgroundWidth);
        if (stretched != object().Scale()) object().Scale(stretched);
    }
}

void TxOver16to9Scaler::EveryFrame() {
    constexpr float usualWidth = 2731, usualAspect = 1.7777777f;
    float aspect = Screen::Ratio();
    // Starts from 0, so the first frame sets the reference; after that only a new ratio does.
    if (std::exchange(lastAspect, aspect) == aspect) return;
    Canvas& canvas = scaleByWidthCanvas ? *scaleByWidthCanvas : Need<Canvas>();
    // A ratio of 2 gives about 3072 units instead of 2731; the height stays.
    canvas.Reference({aspect <= 1.8f ? usualWidth : aspect / usualAspect * usualWidth, canvas.Reference().y});
}

void TxScaleCanvas::Started() {
    if (!Camera::Main()) return;
    Scale scale = scaleForOver16To9;
    if (Screen::Ratio() < 1.65f) scale = scaleForSub16To9;
    else if (Screen::Ratio() < 1.85f) scale = scaleFor16To9;
    Need<Canvas>().MatchHeight(scale == Height ? 1 : 0);
}

void TxScaleWithScreenInches::Started() {
    ScaleForScreen();
    if (updateOnScreenSizeChange) Screen::Changed.Add(this, &TxScaleWithScreenInches::ScaleForScreen);
}

void TxScaleWithScreenInches::ScaleForScreen() {
    if (Screen::DotsPerInch() <= 0) return;
    // The diagonal: 2400 by 1080 pixels at 400 dots per inch are about 6.6 inches, which picks the
    // factor for below 7.
    float inches = Screen::Size().Length() / Screen::DotsPerInch();
    if (inches >= 10) return;
    float factor = scalingBelow10Inches;
    if (inches < 5) factor = scalingBelow5Inches;
    else if (inches < 7) factor = scalingBelow7Inches;
    if (VelmorSettings::IsDebugBuild()) Log("Scaling to: {}x", factor);

    if (auto* canvas = Get<Canvas>()) {
        // Kept from the first call, so that later screen changes scale the original and not the
        // scaled value.
        if (original < 0.001f) original = canvas->Reference().y;
        // A smaller reference shows things larger, hence 2 - factor: 1000 at 1.15 becomes 850. A
        // text grows by the factor itself, cut to a whole number: 30 becomes 34.
        canvas->Reference({canvas->Reference().x, original * (2 - factor)});
    } else if (auto* text = Get<Text>()) {
        if (original < 0.001f) original = text->Size();
        text->Size(std::trunc(original * factor));
    }
}

void ScaleCanvasByDeviceSize::Started() {
    if (Screen::DotsPerInch() <= 0) return;
    float inches = Screen::Size().Length() / Screen::DotsPerInch();
    if (VelmorSettings::IsDebugBuild()) Log("Screen DPI -> {}", inches);
    if (inches >= 7) return;
    float factor = inches < 4.7f ? belowFiveInch : belowSevenInch;
    Log("Screen DPI *=  {}", factor);
    // Here the factor shrinks both sides: 1600 by 900 at 0.75 becomes 1200 by 675.
    Need<Canvas>().Reference(Need<Canvas>().Reference() * factor);
}
