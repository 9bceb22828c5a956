import { TASK } from '../../../src/api/records/order'

/** The instructions for the main form of each kind of work, as HTML. */
export const EXPLANATIONS: Partial<Record<string, string>> = {
  [TASK.survey]: `<h3>勘测表怎么填</h3><p>勘测表是报价和施工的依据，请在现场逐项填写，不要事后补写。</p>
<ol><li>画出每个点位的位置，写明安装高度和走线方式。</li><li>量出到弱电间的距离，超过 80 米的单独标出。</li><li>拍下取电位置和网络接口。</li></ol>`,
  [TASK.install]: `<h3>项目验收单怎么填</h3><p>项目验收单由您填写，<strong>由用户签名</strong>，缺少签名的订单不能结算。</p>
<ol><li>打开“发起电子验收单”，逐台填写设备序列号，并确认运行状态。</li><li>向用户演示预览、回放和报警，再请用户核对内容。</li><li>工程师先签名，用户随后在同一部手机上签名。</li><li>用户不在现场时，复制签字链接发给用户。</li></ol>
<p>使用纸质验收单时，请拍摄整页，四角完整，文字清晰，避免反光。</p>`,
  [TASK.maintain]: `<h3>维护服务单怎么填</h3><p>请写清故障现象、原因和处理办法，更换的部件逐件登记。</p>
<ol><li>修复前后各拍一张画面。</li><li>故障未完全解决时，写明下一步由谁处理。</li><li>请用户签名确认。</li></ol>`,
  [TASK.support]: `<h3>验收资料怎么交</h3><p>远程支持不需要签字，请上传问题解决后的截图或照片。</p>`,
}
