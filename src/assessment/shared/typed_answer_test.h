#pragma once
#include "assessment/shared/test_procedure.h"
#include "engine/drawing/text.h"

/// A test whose answers are typed: digits, Backspace, and Space to confirm. An item's time runs from its first key.
class TypedAnswerTest : public TestProcedure {
protected:
    using TestProcedure::TestProcedure;

    void ShowItem(const Item& item) override;
    std::optional<MixedValue> ReadAnswer() override;

    /// Waits until the child has wiped the answer box. After another key Orvela says so; unless she is `impatient`,
    /// keys count again only when she has finished.
    Task TeachBackspace(bool impatient);

    void PointAtKey(const Object& key) { PointAt(key.Position() + Vec3(14, -16)); }

    Ref<Object> controlNumbers, controlSpace, controlBackspace;
    Ref<Text> inputText;

private:
    SCENE_VALUES(TypedAnswerTest, TestProcedure, controlNumbers, controlSpace, controlBackspace, inputText)
};
