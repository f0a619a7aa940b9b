/*
 * Shows the bay: a fleet at fixed moorings, the lighthouse that picks out a ship, waves, birds and
 * medals. SpawnShips() fills `livingShips` with slot numbers, SelectNext() draws one of them into
 * `selectedShipId`, and KillCurrent() or DisableCurrent() strikes it off, so a selection has to
 * come first. AnimateWater() runs alongside and reads the same list. EndFleet() empties the list
 * and stops these tasks and the tweens, which is why a new fleet begins with it.
 */
#include "games/reading/ships/ships_view.h"
#include "app/utility.h"
#include "engine/random.h"
#include "engine/tweens/tween.h"
#include "framework/levels/reading_level_controller.h"
#include "framework/reading/draws.h"
#include <numbers>

COMPONENT(m4g05_ui)

using reading::AnyOf;

static float EitherWay(float amount) { return Random().Float() > 0.5f ? amount : -amount; }

void m4g05_ui::Started() {
    GapWordView::Started();
    // Noted before anything sways, so that each new fleet starts from the true places.
    for (auto& ship : allShipPositions) moorings.push_back(ship->Place());
    ControlShips(ShipMode::HideShips);
    for (auto& medal : medals) medal->object().Hide();
}

void m4g05_ui::PlaySfx(Sfx sfx) { TxUtility::PlayClipSafe(audioClips.at(sfx)); }

void m4g05_ui::Cheer() {
    captain->Play("happy");
    captain->Queue("idle");
}

// ---- the fleet

void m4g05_ui::ControlShips(ShipMode shipMode) {
    switch (shipMode) {
    case ShipMode::SpawnShips: return SpawnShips();
    case ShipMode::SelectNext: return SelectNext();
    case ShipMode::KillCurrent: return KillCurrent();
    case ShipMode::DisableCurrent: return DisableCurrent();
    case ShipMode::HideShips:
        EndFleet();
        for (auto& ship : allShipPositions) ship->Hide();
        return;
    case ShipMode::KillAll:
        EndFleet();
        // Flattened ships aren't hidden; SpawnShips() does that before it brings them back at full
        // height.
        for (auto& ship : allShipPositions) Tween(ScaleYTo(*ship, 0), {.time = 0.2f, .ease = Ease::BackIn});
        return;
    }
}

void m4g05_ui::EndFleet() {
    livingShips.clear();
    StopTask<&m4g05_ui::AnimateWater>();
    StopTask<&m4g05_ui::AnimateBirds>();
    for (auto& ship : allShipPositions) Tweens::Stop(*ship);
    for (auto& light : {crosshairBack, crosshairFront, beam}) {
        Tweens::StopBelow(light->object());
        // Scale 0 puts the lights out without hiding the objects.
        light->object().Scale(0);
    }
}

void m4g05_ui::SpawnShips() {
    EndFleet();
    for (size_t slot = 0; slot < allShipPositions.size(); slot++) {
        Object& ship = *allShipPositions[slot];
        ship.Hide();
        // The last sway may have been stopped halfway, so place and angle are set afresh.
        ship.Place(moorings[slot]);
        ship.LocalAngles({});
        ship.Need<Sprite>().Show(AnyOf(DrawSizeClass()));
        auto reveal = [this, &ship] {
            ship.Show();
            PlayEffect(*revealPfx, ship);
        };
        // A width of -1 mirrors the ship, so about half of them face the other way. The random
        // delay lets them come up one by one, and each starts to sway only at full size.
        Tween(ScaleTo(ship, {EitherWay(1), 1, 1}).From(0),
              {.time = 0.3f, .delay = Random().Float(), .onStart = reveal, .onEnd = [this, &ship] {
                   AnimateShip(ship);
               }});
        // Counts as living before it can be seen, so SelectNext() may pick it at once.
        // AnimateWater() would also end at its first check if the list were still empty.
        livingShips.push_back(int(slot));
    }
    PlaySfx(WaterMagic);
    Start(AnimateWater());
    Start(AnimateBirds());
}

/// Ships grow with the blocks that were played.
const std::vector<std::string>& m4g05_ui::DrawSizeClass() const {
    int blocks = TxsBlockController::instance->BlockCount();
    bool isUsual = Random().Float() < 0.8f;
    // Before the first block is done, four in five ships are small and the rest medium; after one
    // or two blocks, four in five are medium and the rest large; from three on all are large.
    if (blocks == 0) return isUsual ? shipTexturesSmall : shipTexturesMedium;
    return blocks <= 2 && isUsual ? shipTexturesMedium : shipTexturesLarge;
}

void m4g05_ui::AnimateShip(Object& ship) {
    Vec3 place = ship.LocalPosition();
    // Turn, height and side each get a duration of their own between 3 and 8 seconds, so the ships
    // don't rock in step. They loop until EndFleet() stops them.
    for (const Change& swing : {TurnTo(ship, EitherWay(7)), LocalMoveYTo(ship, place.y + EitherWay(5)),
                                LocalMoveXTo(ship, place.x + EitherWay(5))})
        Tween(swing, {.time = Random().Float(3, 8), .delay = 0.3f, .ease = Ease::SineInOut, .loops = -1});
}

// ---- the lighthouse

void m4g05_ui::SelectNext() {
    // With no ship left a new fleet comes, so the draw below never meets an empty list.
    if (livingShips.empty()) SpawnShips();
    selectedShipId = AnyOf(livingShips);
    // The mooring and not the ship's present place, which shifts by up to 5 as it sways.
    Vec3 place = moorings[selectedShipId];
    Object &back = crosshairBack->object(), &front = crosshairFront->object(), &ray = beam->object();
    // The lights may still be shrinking from the task before, which would work against their
    // growth.
    for (Object* light : {&back, &front, &ray}) Tweens::StopBelow(*light);
    for (auto& layer : {crosshairBack, crosshairFront}) layer->ColourOf(Colour::white);
    back.Place(place + Vec3(14, -40, 0));
    front.Place(place + Vec3(-10, 20, 0));
    Tween(ScaleTo(back, 1).From({0, 0, 1}), {.time = 1.5f, .ease = {Ease::BackOut, 0.7f}});
    Tween(ScaleTo(front, 1).From({0, 0, 1}), {.time = 1, .ease = Ease::BackOut});

    // Needs the front light in its new place. A way of (300, 400) turns the beam by about 53
    // degrees and makes it 500 long, just enough to reach the crosshair.
    Vec3 way = front.Place() - ray.Place();
    ray.LocalAngles({0, 0, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>});
    ray.Need<Rectangle>().Width(std::hypot(way.x, way.y));
    Tween(ScaleTo(ray, 1).From(0), {.time = 0.5f});
    PlaySfx(AimAtShip);
}

void m4g05_ui::KillCurrent() {
    Object& ship = *allShipPositions[selectedShipId];
    PlayEffect(*killPfx, ship);
    Tween(ScaleYTo(ship, 0.2f), {.time = 0.7f, .ease = {Ease::BackIn, 8}});
    // Starts in the last tenth of a second of the flattening, so the ship first sinks to a strip
    // and then vanishes sideways.
    Tween(ScaleXTo(ship, 0), {.time = 0.2f, .delay = 0.6f, .ease = {Ease::BackIn, 8}});
    ShrinkCrosshair(Ease::BackIn);
    std::erase(livingShips, selectedShipId);
    PlaySfx(MagicWin);
    Cheer();
}

void m4g05_ui::DisableCurrent() {
    ShrinkCrosshair({Ease::BackIn, 5});
    // The ship stays in sight but can't be selected again. The number is erased by value, as list
    // positions shift with each loss.
    std::erase(livingShips, selectedShipId);
    PlaySfx(MagicFail);
}

void m4g05_ui::ShrinkCrosshair(Ease back) {
    for (auto& light : {crosshairBack, crosshairFront, beam}) Tweens::StopBelow(light->object());
    Tween(ScaleTo(crosshairBack->object(), 0), {.time = 0.7f, .ease = back});
    // The beam loses only its height: it thins to a line and still reaches the ship. SelectNext()
    // scales it back in both directions.
    Tween({ScaleTo(crosshairFront->object(), 0), ScaleYTo(beam->object(), 0)}, {.time = 0.5f});
}

// ---- what lives in the bay

Task m4g05_ui::AnimateWater() {
    while (true) {
        if (Random().Float() > 0.5f) AnyOf(shorePfx)->Restart();
        if (Random().Float() > 0.8f) {
            waterPfx->object().Place({float(Random().Exclusive(-1200, 1200)), 520, 0});
            waterPfx->Restart();
        }
        // Asked anew in each round, since the last ship may have gone during the wait, and AnyOf()
        // needs something to draw from.
        if (livingShips.empty()) co_return;
        int slot = AnyOf(livingShips);
        Object& wave = PlayEffect(*AnyOf(shipWaves), *allShipPositions[slot]);
        wave.name = fmt::format("Ship {} Wave", slot);
        wave.Place(wave.Place() + Vec3(0, -100, 0));
        wave.ToBack();
        co_await Seconds(Random().Inclusive(3, 7));
    }
}

Task m4g05_ui::AnimateBirds() {
    // Has no end of its own; EndFleet() stops it.
    while (true) {
        AnyOf(birdPfx)->Restart();
        co_await Seconds(Random().Inclusive(10, 29));
    }
}

// ---- medals

void m4g05_ui::ControlMedal(MedalMode medalMode, int rank) {
    if (medalMode == MedalMode::Hide) {
        for (auto& each : medals) {
            Object& medal = each->object();
            // Hidden only once it has shrunk, or the movement wouldn't be seen.
            Tween(ScaleTo(medal, 0), {.time = 0.7f, .ease = {Ease::BackIn, 3}, .onEnd = [&medal] { medal.Hide(); }});
        }
        return;
    }
    // The rank counts from zero: rank 2 shows three medals, all with the picture for rank 2. A
    // rank beyond the medals or pictures makes at() throw.
    for (int i = 0; i <= rank; i++) {
        Object& medal = medals.at(i)->object();
        medals[i]->Show(medalTextures.at(rank));
        medal.Show();
        Tween(ScaleTo(medal, 1).From(0), {.time = 1.7f, .ease = Ease::ElasticOut});
        Tween(PunchTurn(medal, {0, 0, float(Random().Exclusive(-50, 50))}, 2), {.time = 1});
        Tween(ShakeScale(medal, {1, 1, 1}, 7), {.time = 0.5f, .delay = 1.5f, .ease = Ease::BackInOut});
    }
    Cheer();
}
