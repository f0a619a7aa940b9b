#pragma once
#include "engine/scene/component.h"
#include <string>
#include <vector>

/// All that can be bought for the garden, in the order in which it is offered: a row each in the table
/// "tx/garden/items".
///
///     id;de;en;fi;ua;cost
///     Plant 304;Gänseblümchen;Daisies;Päivänkakkarat;Стокротки;20
///
/// Gardens are kept with these ids. "Plant 304" looks like the character "tx/garden/plant_304", and its first word says
/// that it grows in a bed; a "wall" or "roof" belongs to the house. In the scene, each item stands below this one's
/// object, hidden, and is copied from there.
class GardenItems : public Component {
public:
    struct Row {
        std::string id;
        int cost = 0;  // coins
    };
    static std::vector<Row> All();

private:
    void Created() override;

    SCENE_VALUES(GardenItems, Component)
};
