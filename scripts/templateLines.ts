import { NodeTypes, type NodeTransform, type TemplateChildNode } from '@vue/compiler-core'

function joinLines(children: TemplateChildNode[]) {
  for (const node of children) {
    if (node.type === NodeTypes.ELEMENT) node.children = joinLines(node.children)
    if (node.type !== NodeTypes.TEXT) continue
    if (/^\s*\n/.test(node.loc.source)) node.content = node.content.trimStart()
    if (/\n\s*$/.test(node.loc.source)) node.content = node.content.trimEnd()
  }
  return children.filter((node) => node.type !== NodeTypes.TEXT || node.content)
}

/** Lines of a template are broken for those who read it: on the screen a line break is no space. */
const templateLines: NodeTransform = (node) => {
  if (node.type === NodeTypes.ROOT) node.children = joinLines(node.children)
}

/** For the plugin that compiles the screens. */
export const templates = { template: { compilerOptions: { nodeTransforms: [templateLines] } } }
