/*
 * Tries which object a press, a release or a hover reaches, in scenes of areas and canvases. The
 * helpers of the fixture move pointers and run the frame in which the input arrives, while calls
 * to Input alone put it in line for a later frame. Touched::Said() gives what objects were told
 * since it was last asked, so a check also clears the record for the next one.
 */
#include "../interface/touch_test.h"

TEST_CASE("a press in the scene goes to the nearest area, whatever it does with it") {
    TouchTest scene(R"({
        "cameras": [ { "name": "camera", "at": [600, 450, -1000] } ],
        "objects": [
            { "name": "far",  "at": [300, 450, 5], "PressArea": {}, "Touched": {} },
            { "name": "near", "at": [340, 450, 0], "PressArea": {}, "Touched": {} },
            { "name": "wall", "at": [800, 450, -5], "PressArea": {} },
            { "name": "behind", "at": [800, 450, 0], "PressArea": {}, "Touched": {} },
            { "name": "flat", "at": [1000, 450, 0], "scale": [0, 1, 1], "PressArea": {}, "Touched": {} },
            { "name": "bare", "at": [1000, 200, 0], "Touched": {} }
        ] })");
    // The camera looks along z from -1000, so the smaller z is nearer. At 300 both areas are hit
    // and near wins with 0 against 5; at 280 near is missed, its middle being 60 away. The wall
    // takes the press although it has no Touched to tell of it. A scale of 0 leaves flat no area
    // to hit, and bare has no PressArea.
    struct {
        float x, y;
        const char* under;
        const char* said;
    } cases[] = {
        {300, 450, "near", "near press, near release, near click"},
        {280, 450, "far", "far press, far release, far click"},
        {800, 450, "wall", ""},
        {1000, 450, "", ""},
        {1000, 200, "", ""},
    };
    for (auto& c : cases) {
        CAPTURE(c.x);
        Vec2 pixels = Input::PixelsOf(scene.Find("far"), {c.x, c.y});
        Object* under = Input::Under(pixels);
        CHECK((under ? under->name : "") == c.under);
        scene.Press(pixels);
        scene.LetGo(pixels);
        CHECK(Touched::Said() == c.said);
    }

    scene.Find("near").Need<PressArea>().SwitchOn(false);
    // The middle of near is 40 from that of far and still within far's area, so far answers once
    // near's area is off.
    scene.Tap("near");
    CHECK(Touched::Said() == "far press, far release, far click");
    scene.Find("near").Add<PressArea>();
    scene.Find("near").Send("OnMouseDown");
    CHECK(Touched::Said() == "near press");
}

TEST_CASE("what is drawn later gets the press first") {
    TouchTest scene(R"({
        "cameras": [ { "name": "camera", "at": [600, 450, -1000] },
                     { "name": "hud camera", "at": [600, 450, -1000], "order": 1, "layers": ["Hud"] } ],
        "objects": [
            { "name": "card", "at": [600, 450, -900], "PressArea": {}, "Touched": {} },
            { "name": "hud", "at": [600, 450, 900], "layer": "Hud", "PressArea": {}, "Touched": {} },
            { "name": "sheet", "Canvas": { "camera": "camera" }, "children": [ { "name": "field", "Rectangle": { "size": [100, 100] }, "Touched": {} } ] },
            { "name": "low",  "Canvas": { "order": 1 }, "children": [
                { "name": "a", "Rectangle": { "size": [100, 100] }, "Touched": {} }, { "name": "b", "Rectangle": { "size": [100, 100] }, "Touched": {} },
                { "name": "popup", "Canvas": { "order": 5 }, "children": [ { "name": "c", "Rectangle": { "size": [100, 100] }, "Touched": {} } ] } ] },
            { "name": "high", "Canvas": { "order": 2 }, "children": [ { "name": "d", "Rectangle": { "size": [100, 100] }, "Touched": {} } ] }
        ] })");
    Vec2 middle{640, 360};
    // From the last drawn to the first. The popup's order 5 beats high's 2 although it lies within
    // low; b comes after its sibling a; the hud's camera has the higher order, so a z of 900 loses
    // nothing against the card's -900; the canvas of the first camera lies over the card. Each is
    // hidden to uncover the next.
    for (std::string name : {"c", "d", "b", "a", "hud", "field", "card"}) {
        Object* under = Input::Under(middle);
        REQUIRE(under);
        CHECK(under->name == name);
        scene.Find(name).Hide();
    }
    CHECK(Input::Under(middle) == nullptr);
}

TEST_CASE("release goes to the pressed object, wherever the pointer is") {
    TouchTest scene(R"({
        "cameras": [ { "name": "camera", "at": [600, 450, -1000] } ],
        "objects": [ { "name": "a", "at": [300, 450], "PressArea": {}, "Touched": {} },
                     { "name": "b", "at": [900, 450], "PressArea": {}, "Touched": {} } ] })");
    std::string released;
    Input::Released.Add(&scene.Find<Touched>("a"),
                        [&](const Press& press) { released += fmt::format("{:.0f} ", press.pixels.x); });
    scene.Press("a");
    CHECK(Input::Held() == &scene.Find("a"));
    scene.Press("b", 1);
    scene.LetGo("b");
    scene.LetGo("b", 1);
    CHECK(Touched::Said() == "a press, b press, a release outside, b release, b click");
    CHECK(Input::Held() == nullptr);
    // The release of b's press is heard too: the object given to Released.Add does not limit what
    // is told. Both fingers are lifted over b, 300 to the right of the camera at 0.8 pixels a
    // unit: 640 + 240 = 880.
    CHECK(released == "880 880 ");

    // down and up within one frame reach the object in two
    Input::PointerDown(0, scene.Middle("a"));
    Input::PointerUp(0, scene.Middle("a"));
    scene.Frame();
    CHECK(Touched::Said() == "a press");
    scene.Frame();
    CHECK(Touched::Said() == "a release, a click");

    Input::SeveralPointers(false);
    scene.Press("a");
    // With one pointer allowed, neither press nor release of pointer 1 is told, and a's press goes
    // on undisturbed.
    scene.Press("b", 1);
    scene.LetGo("b", 1);
    scene.LetGo("a");
    Input::SeveralPointers(true);
    CHECK(Touched::Said() == "a press, a release, a click");
}

TEST_CASE("what is hidden or destroyed while pressed is told so at that moment, instead of the release") {
    for (std::string how : {"hide", "hide parent", "destroy", "hides itself", "scene"}) {
        CAPTURE(how);
        TouchTest scene(R"({
            "cameras": [ { "name": "camera", "at": [600, 450, -1000] } ],
            "objects": [ { "name": "parent", "children": [
                { "name": "a", "at": [300, 450], "PressArea": {}, "Touched": { "tellsDisabled": true, "drag": true } } ] } ] })");
        Object& a = scene.Find("a");
        if (how == "hides itself") a.Need<Touched>().hides = "a";
        scene.Press("a");
        if (how == "hide") a.Hide();
        if (how == "hide parent") scene.Find("parent").Hide();
        if (how == "destroy") DestroyNow(&a);
        if (how == "scene") scene.Load("other", R"({ "objects": [] })");
        CHECK(Touched::Said() == "a press, a cancel, a disabled");
        // A place and not a name, because after some of these ways a no longer exists.
        scene.LetGo(Vec2{100, 100});
        CHECK(Touched::Said() == "");
    }
}

TEST_CASE("input comes before a change of the scene; in the new one, pointers rest for a frame") {
    const char* text =
        R"({ "cameras": [ { "name": "camera" } ], "objects": [ { "name": "a", "PressArea": {}, "Touched": {} } ] })";
    TouchTest scene(text);
    // The quotes belong to what is sought: without them the first a found would be the one in
    // cameras.
    SceneFile::GiveScene("next", std::string(text).replace(std::string(text).find("\"a\""), 3, "\"b\""));
    Scenes::Load("next");
    scene.Press(Vec2{640, 360});
    // Load only asks for the scene: the press still reaches a, which is cancelled when its scene
    // goes.
    CHECK(Touched::Said() == "a press, a cancel");
    Input::PointerUp(0, {640, 360});
    scene.Press(Vec2{640, 360});
    CHECK(Touched::Said() == "");
    // The press was kept back, not dropped: b gets it without another.
    scene.Frame(2);
    CHECK(Touched::Said() == "b press");
}

TEST_CASE("enter and leave go to what lies under the pointer, held or not") {
    TouchTest scene(R"({
        "objects": [ { "name": "sheet", "Canvas": {}, "children": [
            { "name": "key", "at": [-400, 0], "Touched": { "tellsHover": true }, "Rectangle": { "size": [300, 300] },
              "children": [ { "name": "label", "Rectangle": { "size": [100, 100] }, "Touched": { "press": false } } ] },
            { "name": "other", "at": [400, 0], "Rectangle": { "size": [100, 100] }, "Touched": { "tellsHover": true } } ] } ] })");
    // On the screen the key is 141 pixels wide and the label 47, so 60 from their middle is over
    // the key but beside the label.
    Vec2 edge = scene.Middle("key") + Vec2{-60, 0};
    scene.Move(edge);
    scene.Move("label");
    CHECK(Touched::Said() == "key enter");  // a child over it does not leave it
    // The label takes no presses, so its parent gets this one.
    scene.Press("label");
    scene.Move("other");
    CHECK(Touched::Said() == "key press, key leave, other enter");
    scene.LetGo("other");
    CHECK(Touched::Said() == "key release outside");
    scene.Find("other").Place({0, -600, 0});  // moves away under a resting pointer
    scene.Frame();
    CHECK(Touched::Said() == "other leave");
}

TEST_CASE("a finger that is lifted while everything is let go of lies over nothing") {
    TouchTest scene(R"({ "objects": [ { "name": "sheet", "Canvas": {}, "children": [
        { "name": "key", "Rectangle": { "size": [300, 300] }, "Touched": { "tellsHover": true } } ] } ] })");
    scene.Press("key", 1);
    Input::PointerUp(1, scene.Middle("key"));
    Input::PointerGone(1);
    // The release is still waiting for its frame, so the key is told of a cancel instead; and as
    // the finger is gone, it is left too.
    Input::CancelAll();  // the app goes to the background
    scene.Frame();
    CHECK(Touched::Said() == "key enter, key press, key cancel, key leave");
}
