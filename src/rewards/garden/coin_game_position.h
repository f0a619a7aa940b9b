#pragma once
#include "engine/interface/press.h"
#include "rewards/garden/coin_game_item.h"

/// A place in the garden where one item can stand, below its child "Content". While it is chosen, its child "Frame"
/// shows. Its child "Free" tells the child that something could stand there.
class CoinGamePosition : public Component, public PressHandler {
public:
    Event<CoinGamePosition&> MouseDown;  // it was tapped

    enum Type { plant, house } positionType = plant;  // the menu that a free one opens

    void highlight(bool on) { object().Child("Frame")->Show(on); }
    /// As far as something could stand there. What stands in the air already gets a cloud below it.
    void Invite(bool on);

    /// Something stands there that this app can't show. It looks like mere ground, and nobody can build over it.
    bool isReserved = false;

    CoinGameItem* Item() const;  // what one can see there
    bool IsFree() const { return !Item() && !isReserved; }
    bool IsReady() const { return IsFree() && IsCarried(); }  // for something to stand there
    CoinGameItem& Place(const CoinGameItem& item);            // a copy of that
    void Clear();

private:
    void Created() override;
    void Clicked(const Press&) override {
        if (!isReserved) MouseDown.Raise(*this);
    }
    void Fit();

    bool IsCarried() const;  // by the earth, or by a wall
    Object& Content() const { return *object().Child("Content"); }

    Ref<CoinGamePosition> standsOn;  // walls in the air are possible, but nobody is led to that
    struct {
        Vec2 size, centre;
    } free;  // its area to press while nothing stands there

    SCENE_VALUES(CoinGamePosition, Component, positionType, standsOn)
};
BOOST_DESCRIBE_ENUM(CoinGamePosition::Type, plant, house)
