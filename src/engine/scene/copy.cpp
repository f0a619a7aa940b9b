#include "engine/scene/scene_file.h"
#include "engine/scene/tree.h"
#include <fmt/format.h>

// A copy is made in three steps, so that each copied reference can find its new target although that is not made yet:
//
//     1. every object and component of the new tree gets its slot and its memory, and `References` learns who copies
//     whom
//     2. the ordinary copy constructors run; `Ref` turns every reference into the source tree to the new one
//     3. the new tree enters the scene
//
struct TreeCopy {
    struct Planned {
        const Component& source;
        void* memory;
        uint32_t slot;
        Object& host;
    };
    std::vector<Planned> components;

    Object& Plan(const Object& source) {
        Object& copy = SceneTree::NewObject(source.name);
        References::BeginCopying(References::SlotOf(source), {DistanceOf(&source, &copy), References::SlotOf(copy)});
        copy.layer = source.layer;
        copy.tags = source.tags;
        copy.place = source.place;
        copy.angles = source.angles;
        copy.scale = source.scale;
        copy.shown = source.shown;
        copy.unscaled = source.unscaled;

        for (const Component* component : source.components) {
            if (component->doomed || component->destroyed) continue;
            Planned planned{*component, operator new(component->type->size), References::Reserve(), copy};
            const void* begin = dynamic_cast<const void*>(component);
            References::BeginCopying(References::SlotOf(*component), {DistanceOf(begin, planned.memory), planned.slot});
            components.push_back(planned);
        }
        for (const Object* child : source.children)
            if (!child->doomed && child->stage != Object::Stage::Leaving) {
                Object& below = Plan(*child);
                below.parent = &copy;
                copy.children.push_back(&below);
            }
        return copy;
    }

    void Make() {
        for (Planned& planned : components) {
            Component& copy = *planned.source.type->copy(planned.source, planned.memory);
            References::Register(copy, planned.slot);
            SceneTree::Attach(copy, *planned.source.type, planned.host);
        }
    }

    static void Check(const Object& source) {
        VisitTree(const_cast<Object&>(source), Hidden::Included, [](Object& each) {
            for (const Component* component : each.components)
                if (!component->type->copy)
                    throw std::logic_error(fmt::format("'{}' can't be copied: {} has fields that can't", each.name,
                                                       component->type->name));
            return false;
        });
    }

    static ptrdiff_t DistanceOf(const void* from, const void* to) {
        return reinterpret_cast<intptr_t>(to) - reinterpret_cast<intptr_t>(from);
    }
};

Object& Copy(const Object& source, Object* parent) {
    SceneTree::MustBeThere(source);
    if (parent) SceneTree::MustBeThere(*parent);
    TreeCopy::Check(source);
    TreeCopy tree;
    Object& copy = tree.Plan(source);
    tree.Make();
    References::EndCopying();
    copy.name += "(Clone)";
    SceneTree::Enter({&copy}, parent);
    return copy;
}

Object& CopyTemplate(std::string_view name, Object* parent) {
    if (parent) SceneTree::MustBeThere(*parent);
    Object& copy = SceneFile::Template(name);
    copy.name += "(Clone)";
    SceneTree::Enter({&copy}, parent);
    return copy;
}
