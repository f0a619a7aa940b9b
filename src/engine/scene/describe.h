#pragma once

/// Names the fields and public operations of a component that scene data, tools and the automatic player reach by name:
///
///     SCENE_VALUES(Zahlenstrahl, Component, p_sprite_strahl, m_maxValue, OnConfirm)
///
/// in the class (private members too), and once beside its code
///
///     COMPONENT(Zahlenstrahl)
///
/// which lets scene files make it. Two components of one name are a linker error.
#define SCENE_VALUES(Class, Base, ...) /* to be filled by the implementation */
#define COMPONENT(Class)               /* to be filled by the implementation */
